/*
 * Shows one place of the selector and paints weapon pictures for the list of owned weapons too.
 * AddTo builds the button, after which Fill or Clear sets the weapon, text and click action and
 * asks for a repaint. Paint works from that stored state alone, together with the state of the
 * push button.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Mission.Equipment.Selector;

/// <summary>The button of a weapon slot: the weapon's picture, its ammunition, and a tick while it is in the hand.</summary>
public sealed class WeaponButton : Visual
{
    private string ammoText = "";
    private bool isSelected;

    /// <summary>Slot whose sign stands faintly in the button while it is empty.</summary>
    public required WeaponSlot Slot { get; init; }

    public required PushButton Button { get; init; }

    public WeaponInfo? Weapon { get; private set; }

    public static WeaponButton AddTo(Rectangle area, WeaponSlot slot)
    {
        var button = area.Object.AddPushButton();
        return area.Object.Add(new WeaponButton { Slot = slot, Button = button });
    }

    /// <summary>The weapon's picture or, for fists and the like, which have no model, the sign of its slot.</summary>
    public static void PaintWeapon(IPaper paper, WeaponInfo weapon, Vector2 middle, float height, Colour ink)
    {
        // The sign is drawn smaller than a picture: for a height of 100 it gets 70.
        if (weapon.Icon.Length > 0) paper.Icon(weapon.Icon, middle, height, ink);
        else paper.Icon(SignOf(weapon.WeaponSlot), middle, height * 0.7f, ink);
    }

    public void Fill(EquippedItemData data, Action onClick, bool isPlayerInCar)
    {
        // Text such as 12/48 needs a counted reserve, so a weapon with loaded rounds but an
        // uncounted reserve shows none. Gadgets and laser vision show none in either case.
        bool showsAmmo = data.TotalAmmo != EquippedItemData.NotCounted && data.PlayerWeapon is not (IGadgetWeapon or LaserVisionWeaponInfo);
        (Weapon, isSelected, ammoText) = (data.PlayerWeapon, data.IsSelected, showsAmmo ? $"{data.LoadedAmmo}/{data.TotalAmmo}" : "");
        // On foot every weapon can be chosen; in a car only those that can shoot from it.
        Button.IsInteractable = !isPlayerInCar || Weapon.CanShootFromCar;
        Button.SetClick(onClick);
        Repaint();
    }

    public void Clear()
    {
        (Weapon, isSelected, ammoText) = (null, false, "");
        Button.IsInteractable = false;
        // Dropping the action also lets go of the weapon that it captured.
        Button.SetClick(null);
        Repaint();
    }

    public override void Paint(IPaper paper, Vector2 size)
    {
        bool flies = Button.State is ControlState.Focused or ControlState.Pressed, isUsable = Button.IsInteractable;
        // The order matters: focus comes before unusable, and unusable before selected, so a held
        // weapon that can't be used in a car gets the dark ground.
        var ground = flies ? Palette.Amber : !isUsable ? Palette.Ink : isSelected ? Palette.Cloth : Palette.InkRaised;
        // The focused flag juts out past the button's edge: at a width of 200 by 9 times the
        // arrival value.
        if (flies) paper.Flag(Vector2.Zero, size + new Vector2(size.X * 0.045f * Global.Interface.Look.Moves.Arrive(Button.Unfurled), 0), ground, 26 / size.Y);
        else paper.Plate(Vector2.Zero, size, ground, Metrics.SheetCut);
        // Returns after the faint sign, so the code below can count on a weapon.
        if (Weapon == null)
        {
            paper.Icon(SignOf(Slot), size / 2, 72, Palette.InkQuiet.Faded(0.25f));
            return;
        }

        var ink = isUsable ? Palette.On(ground) : Palette.InkQuiet.Faded(0.5f);
        // Ammunition takes 36 off the bottom, and the picture moves up. On a button of 150 by 120
        // with text, its middle is at (120 - 36) / 2 + 2 = 44 and its height is the smaller of 68
        // and 86.7, so 68.
        float foot = ammoText.Length > 0 ? 36 : 0;
        PaintWeapon(paper, Weapon, new(size.X / 2, (size.Y - foot) / 2 + 2), Math.Min(size.Y - 52, (size.X - 20) / 1.5f), ink);
        if (foot > 0) Write(paper, ammoText, Letters.Small, new(size.X / 2, size.Y - 26), ink, TextAlign.Centre, size.X - 16);
        if (isSelected) paper.Icon("check", new(28), 28, ink);
    }

    /// <summary>
    /// A slot without a case of its own gets the grenade sign.
    /// </summary>
    private static string SignOf(WeaponSlot slot) => slot switch
    {
        WeaponSlot.Fist => "fist",
        WeaponSlot.Melee => "bat",
        WeaponSlot.Pistol => "pistol",
        WeaponSlot.Shotgun => "shotgun",
        WeaponSlot.SubMachineGun => "smg",
        WeaponSlot.MachineGun => "machinegun",
        WeaponSlot.Rifle => "rifle",
        WeaponSlot.Launcher => "launcher",
        WeaponSlot.LaserVision => "laser",
        _ => "grenade",
    };
}
