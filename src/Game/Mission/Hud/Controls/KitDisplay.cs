/*
 * Keeps four kit buttons in step with the player's state. AddTo creates them and lists them in
 * kits; OnFrame polls the storage for counts and the player for health, armour and stamina, then
 * decides which buttons show. Vehicle damage is not polled: an event listener set up in
 * PostResolved stores it for the next frame.
 */
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Global.Interface.Options;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;

namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>Shows the kits that would help right now, with key and count. On a touch screen they are buttons.</summary>
public sealed class KitDisplay : Component, IPostResolved
{
    /// <summary>
    /// Shares of the maximum below which a kit is offered; the second is for stamina.
    /// </summary>
    private const float NeededBelow = 0.75f, BreathlessBelow = 0.3f;

    /// <summary>
    /// The order matters: OnFrame and CanHeal use the indexes 0 heal, 1 armour, 2 repair and 3
    /// stamina, as AddTo adds them.
    /// </summary>
    private readonly List<(ShotButton Button, string Item, int Count)> kits = [];

    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;

    private ShotButton heal = null!, armor = null!, repair = null!, stamina = null!;
    /// <summary>
    /// Keeps the answer of the last vehicle event until another one comes.
    /// </summary>
    private bool isVehicleDamaged;

    /// <summary>Whether he is hurt and has a kit for that.</summary>
    public bool CanHeal => heal.IsShown && kits[0].Count > 0;

    /// <summary>Whether the player lets kits use themselves at the last moment.</summary>
    public bool AreAutomatic => preferenceManager.LoadValue(OptionsKeysContainer.AutoUseConsumables, true);

    public static KitDisplay AddTo(SceneObject screen)
    {
        var row = screen.AddLine("Kits", spacing: 22, align: 1).Place(Spot.LowerLeft, Metrics.Margin + MiniMap.Side + 28, 28, 260, ControlRows.Height).Object;
        var display = screen.Add(new KitDisplay());
        display.heal = Add(InputType.UseMedKit, "medkit", "Item/SmallMedkit", right: 80);
        display.armor = Add(InputType.UseArmor, "armour", "Item/Armor", right: -4);
        display.repair = Add(InputType.UseRepairKit, "repair", "Item/RepairKit", right: -88);
        display.stamina = Add(InputType.UseStaminaKit, "stamina", "Item/StaminaKit", right: -172);
        return display;

        ShotButton Add(InputType type, string icon, string item, float right)
        {
            var button = ShotButton.AddTo(row, new() { Type = type }, icon, new(right, 0, 80), KeyLook.Sign);
            // No real count is -1, so the first frame writes the figure even for an empty stock.
            display.kits.Add((button, item, -1));
            return button;
        }
    }

    public void PostResolved() => playerManager.AddListener<PlayerInteractVehicleEvent>(news =>
    {
        var (health, maxHealth, isInCar) = news.VehicleInteractionParameters;
        // With a maximum of 100, 74 counts as damaged and 75 does not. An event with isInCar false
        // clears the flag.
        isVehicleDamaged = isInCar && health < NeededBelow * maxHealth;
    }, EventContextType.Scene);

    /// <summary>
    /// OnFrame decides this anew each time, so a value set from elsewhere holds only until then;
    /// the same goes for armour and repair.
    /// </summary>
    public void SetHealVisible(bool isShown) => heal.Toggle(isShown);

    public void SetArmorVisible(bool isShown) => armor.Toggle(isShown);

    public void SetRepairVisible(bool isShown) => repair.Toggle(isShown);

    protected override void OnFrame()
    {
        for (int i = 0; i < kits.Count; i++)
        {
            var (button, item, shown) = kits[i];
            int count = storageManager.GetItemCount(item);
            // Text and fill are renewed only when the count has changed.
            if (count == shown) continue;
            kits[i] = (button, item, count);
            button.Figure = VelmorUtils.FormatNumber(count);
            button.CooldownToggle(count > 0 ? 1 : 0);
        }

        bool isHurt = playerManager.GetPlayerHP() < NeededBelow * playerManager.GetPlayerMaxHP();
        // Unlike the others, the heal button shows even without a kit, so CanHeal has to check the
        // count as well.
        SetHealVisible(isHurt);
        // Low armour alone is not enough; health must be below its threshold too.
        SetArmorVisible(isHurt && kits[1].Count > 0 && playerManager.GetPlayerArmor() < NeededBelow * playerManager.GetPlayerMaxArmor());
        SetRepairVisible(isVehicleDamaged && kits[2].Count > 0);
        stamina.Toggle(kits[3].Count > 0 && playerManager.GetPlayerStamina() < BreathlessBelow * playerManager.GetPlayerMaxStamina());
    }
}
