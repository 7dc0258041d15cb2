/*
 * Fits the equipped weapons into fixed places on the ring. Setup is called with the whole list;
 * each place picks its own weapons with BySlot and passes them to its buttons through Show. A
 * click reports the weapon's slot to the handler of the latest Setup.
 */
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Equipment.Selector;

/// <summary>A place on the selector's ring.</summary>
public abstract class SelectableWeaponSlot
{
    protected Action<WeaponSlot>? OnSlotSelected { get; private set; }

    public virtual void Setup(IReadOnlyList<EquippedItemData> allEquippedItems, Action<WeaponSlot> onSlotSelected, bool isPlayerInCar)
        => OnSlotSelected = onSlotSelected;

    /// <summary>
    /// Gives the first match, or null for a slot without a weapon, which Show turns into an empty
    /// button.
    /// </summary>
    protected static EquippedItemData? BySlot(IReadOnlyList<EquippedItemData> items, WeaponSlot slot)
        => items.FirstOrDefault(item => item.PlayerWeapon.WeaponSlot == slot);

    protected void Show(WeaponButton button, EquippedItemData? item, bool isPlayerInCar)
    {
        // The click reports the slot of the weapon and not that of the button, because a joint
        // button may show a weapon of the second slot. The handler is read at the time of the
        // click.
        if (item == null) button.Clear();
        else button.Fill(item, () => OnSlotSelected?.Invoke(item.PlayerWeapon.WeaponSlot), isPlayerInCar);
    }
}

/// <summary>A place for one weapon slot.</summary>
public sealed class SingleSlot(Rectangle place, WeaponSlot slot) : SelectableWeaponSlot
{
    private readonly WeaponButton button = WeaponButton.AddTo(place.Object.AddArea($"{slot}Slot").Fill(), slot);

    public override void Setup(IReadOnlyList<EquippedItemData> allEquippedItems, Action<WeaponSlot> onSlotSelected, bool isPlayerInCar)
    {
        base.Setup(allEquippedItems, onSlotSelected, isPlayerInCar);
        Show(button, BySlot(allEquippedItems, slot), isPlayerInCar);
    }
}

/// <summary>A place that two weapon slots share: two half buttons while both hold a weapon, else one whole button.</summary>
public sealed class DoubleSlot : SelectableWeaponSlot
{
    private const float Gap = 8;

    private readonly WeaponButton firstButton, secondButton, jointButton;

    public DoubleSlot(Rectangle place, WeaponSlot firstSlot, WeaponSlot secondSlot)
    {
        // In a place 208 wide this is (208 + 8) / 2 = 108, which leaves each half 100 wide with
        // the gap of 8 between them. The width is read once, so the place must have its size
        // before this runs.
        float rest = (place.Size.X + Gap) / 2;
        firstButton = WeaponButton.AddTo(place.Object.AddArea($"{firstSlot}Slot").Fill(right: rest), firstSlot);
        secondButton = WeaponButton.AddTo(place.Object.AddArea($"{secondSlot}Slot").Fill(left: rest), secondSlot);
        // Gets the first slot's sign, which is what shows while both slots are empty.
        jointButton = WeaponButton.AddTo(place.Object.AddArea($"{firstSlot}Or{secondSlot}Slot").Fill(), firstSlot);
    }

    public override void Setup(IReadOnlyList<EquippedItemData> allEquippedItems, Action<WeaponSlot> onSlotSelected, bool isPlayerInCar)
    {
        base.Setup(allEquippedItems, onSlotSelected, isPlayerInCar);
        var (first, second) = (BySlot(allEquippedItems, firstButton.Slot), BySlot(allEquippedItems, secondButton.Slot));
        // With a weapon in both slots the halves show; with one, the joint button shows whichever
        // it is; with none, the joint button is cleared.
        bool isSplit = first != null && second != null;
        firstButton.Object.IsActive = secondButton.Object.IsActive = isSplit;
        jointButton.Object.IsActive = !isSplit;
        // Hidden buttons are cleared as well, so they keep no old weapon or click action.
        Show(firstButton, isSplit ? first : null, isPlayerInCar);
        Show(secondButton, isSplit ? second : null, isPlayerInCar);
        Show(jointButton, isSplit ? null : first ?? second, isPlayerInCar);
    }
}
