using System.Globalization;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Things.Pickups;

/// <summary>Grants what a collected pickup holds, and shows it on the HUD.</summary>
internal sealed class PickupGrants : ISubBean
{
    private const float IconSize = 65;

    /// <summary>Share of a gun's rounds up to which a box is worth opening.</summary>
    private const float LeastEmpty = 0.75f;

    /// <summary>Seconds between two looks whether a gun has run dry for which he has kept a box.</summary>
    private const float KeptBoxInterval = 0.4f;

    private const string OpeningSound = "Pickup/Ammo";

    private static readonly ShotSlot[] Slots = [ShotSlot.Shoot, ShotSlot.Throw];

    private readonly SlowUpdateProc keptBoxes;

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IPlayerWeaponManager weaponManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ISoundManager soundManager = null!;

    public PickupGrants() => keptBoxes = new(OpenKept, KeptBoxInterval);

    /// <summary>Called once a physics step.</summary>
    public void Process() => keptBoxes.ProceedOnFixedUpdate();

    /// <param name="isFind">Whether it comes out of a chest, and is named where the player looks.</param>
    public void Grant(int id, PickupInfo info, int amount, bool isFind)
    {
        var (title, icon) = Describe(info, amount);
        switch (info)
        {
            case AmmoPickup pickup:
                Give(pickup.AmmoName, amount);
                Tell(title, MessageType.Ammo);
                break;
            case AmmunitionBoxPickup pickup:
                var box = Give(pickup.AmmunitionType, amount);
                // What it is, and what becomes of it: rounds at once, or later, or what it would be good for.
                string use = Open(box) is { Rounds: > 0 } opened ? $"+{opened.Rounds}"
                    : localizationManager.Translate(HasGunFor(box) ? "Box opens by itself" : box.DescriptionKey);
                Tell(localizationManager.SayNamed(title, use), MessageType.Ammo);
                break;
            case CurrencyPickup pickup:
                Give(pickup.CurrencyName, amount);
                Tell(title, MessageType.Money);
                break;
            case WeaponPickup pickup:
                Give(pickup.WeaponName, 1);
                Tell(title, MessageType.Weapon);
                break;
            case QuestPickup:
                questReceiver.GetActionReceiver().PickUpTaskItemAction(info.GetName(), amount);
                questReceiver.GetActionReceiver().RemoveItemById(id);
                Tell(title, MessageType.QuestItem);
                break;
            case SeasonPickup pickup:
                gameStatisticsManager.SendSimpleEvent(pickup.GameStatisticsType, 1);
                Tell(title, MessageType.Collect);
                break;
        }

        void Tell(string text, MessageType kind) => Say(text, isFind ? MessageType.Undefined : kind, icon);
    }

    /// <summary>What a pickup is called, and its icon. Of money that is how much there is.</summary>
    private (string Title, string Icon) Describe(PickupInfo info, int amount)
    {
        return info switch
        {
            AmmoPickup pickup => Of(databaseManager.GetInfo(pickup.AmmoName)),
            AmmunitionBoxPickup pickup => Of(databaseManager.GetInfo(pickup.AmmunitionType)),
            WeaponPickup pickup => Of(databaseManager.GetInfo(pickup.WeaponName)),
            CurrencyPickup pickup => (amount.ToString(CultureInfo.InvariantCulture), databaseManager.GetInfo(pickup.CurrencyName).Icon),
            QuestPickup pickup => (localizationManager.Translate(pickup.TitleKey), pickup.Icon),
            SeasonPickup pickup => (localizationManager.Translate(pickup.TitleKey), pickup.Icon),
            _ => ("", ""),
        };

        (string, string) Of(ShopItemInfo item) => (localizationManager.Translate(item.TitleKey), item.Icon);
    }

    /// <summary>Opens a box at once for a gun that has room for most of it, first for the one in his hand. Else he keeps it for later.</summary>
    private (AmmoInfo? Ammo, int Rounds) Open(AmmunitionBoxInfo box)
    {
        foreach (var slot in Slots)
        {
            var held = weaponManager.GetEquippedWeapon(slot);
            foreach (var gun in GunsFor(box, slot).OrderByDescending(gun => gun == held))
                if (OpenFor(gun, LeastEmpty) is { Rounds: > 0 } opened) return opened;
        }
        return default;
    }

    /// <summary>Opens a kept box for a gun in his hand whose reserve is empty.</summary>
    private void OpenKept()
    {
        foreach (var slot in Slots)
        {
            if (weaponManager.GetEquippedWeapon(slot) is not RangeWeaponInfo gun || gun.AmmoType.IsNone || gun.StatFamily.IsNone || weaponManager.IsInfinityAmmo(slot)
                || OpenFor(gun, 0) is not ({ } ammo, > 0 and var rounds)) continue;
            string box = localizationManager.Translate(databaseManager.GetInfo(ammo.AmmunitionType).TitleKey);
            Say($"{box}: +{rounds}", MessageType.Ammo, ammo.Icon);
            soundManager.Play(OpeningSound, 0);
            if (weaponManager.GetEquippedWeaponControl(slot)?.GetAmmo() is { } magazine && magazine.GetLoadedAmmo() == 0) magazine.StartReloading();
        }
    }

    /// <param name="gun">One that uses rounds.</param>
    /// <param name="mostFull">Share of its rounds above which it needs none.</param>
    private (AmmoInfo? Ammo, int Rounds) OpenFor(RangeWeaponInfo gun, float mostFull)
    {
        int before = storageManager.GetItemCount(gun.AmmoType.Name);
        int most = databaseManager.GetInfo(gun.StatFamily).CapacityOf(gun, statsManager);
        return before <= most * mostFull && storageManager.ChangeAmmoWithAmmunitionBox(gun.AmmoType.Name, most)
            ? (databaseManager.GetInfo(gun.AmmoType), storageManager.GetItemCount(gun.AmmoType.Name) - before) : default;
    }

    public bool IsOfUse(PickupInfo info) => info is not AmmunitionBoxPickup pickup || HasGunFor(databaseManager.GetInfo(pickup.AmmunitionType));

    private bool HasGunFor(AmmunitionBoxInfo box) => Array.Exists(Slots, slot => GunsFor(box, slot).Any());

    private IEnumerable<RangeWeaponInfo> GunsFor(AmmunitionBoxInfo box, ShotSlot slot)
        => weaponManager.GetWeapons(slot, _ => true).OfType<RangeWeaponInfo>().Where(gun => !gun.AmmoType.IsNone && !gun.StatFamily.IsNone
            && databaseManager.GetInfo(gun.AmmoType).AmmunitionType.Name == box.GetName());

    private T Give<T>(Key<T> item, int amount) where T : class, IInfo
    {
        storageManager.ChangeItemCount(item.Name, amount, forceSave: false);
        return databaseManager.GetInfo(item);
    }

    private void Say(string text, MessageType kind, string icon)
        => commonGameUIController.CreateInGameMessage(text, kind, icon != "" ? icon : null, IconSize);
}
