using System.Globalization;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Localization;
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

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IQuestReceiver questReceiver = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IPlayerWeaponManager weaponManager = null!;
    [Inject] private IStatsManager statsManager = null!;

    public void Grant(int id, PickupInfo info, int amount)
    {
        switch (info)
        {
            case AmmoPickup pickup:
                var ammo = Give(pickup.AmmoName, amount);
                Say(localizationManager.Translate(ammo.TitleKey), MessageType.Ammo, ammo.Icon);
                break;
            case AmmunitionBoxPickup pickup:
                var box = Give(pickup.AmmunitionType, amount);
                if (Open(box) is var (opened, rounds) && rounds > 0)
                {
                    Say($"+{rounds}", MessageType.Ammo, opened!.Icon);
                    break;
                }
                string title = localizationManager.Translate(box.TitleKey);
                Say(localizationManager.Translate(new LocalizationManager.String("Box opens in the shop"), [title]), MessageType.Ammo, box.Icon);
                break;
            case CurrencyPickup pickup:
                Say(amount.ToString(CultureInfo.InvariantCulture), MessageType.Money, Give(pickup.CurrencyName, amount).Icon);
                break;
            case WeaponPickup pickup:
                var weapon = Give(pickup.WeaponName, 1);
                Say(localizationManager.Translate(weapon.TitleKey), MessageType.Weapon, weapon.Icon);
                break;
            case QuestPickup pickup:
                questReceiver.GetActionReceiver().PickUpTaskItemAction(info.GetName(), amount);
                questReceiver.GetActionReceiver().RemoveItemById(id);
                Say(localizationManager.Translate(pickup.TitleKey), MessageType.QuestItem, pickup.Icon);
                break;
            case SeasonPickup pickup:
                gameStatisticsManager.SendSimpleEvent(pickup.GameStatisticsType, 1);
                Say(localizationManager.Translate(pickup.TitleKey), MessageType.Collect, pickup.Icon);
                break;
        }
    }

    /// <summary>Opens a box at once for a gun that has room for most of it, first for the one in his hand. Else he keeps it for later.</summary>
    private (AmmoInfo? Ammo, int Rounds) Open(AmmunitionBoxInfo box)
    {
        foreach (var slot in (ShotSlot[])[ShotSlot.Shoot, ShotSlot.Throw])
        {
            var held = weaponManager.GetEquippedWeapon(slot);
            foreach (var gun in weaponManager.GetWeapons(slot, _ => true).OfType<RangeWeaponInfo>().OrderByDescending(gun => gun == held))
            {
                if (gun.AmmoType.IsNone || gun.StatFamily.IsNone) continue;
                var ammo = databaseManager.GetInfo(gun.AmmoType);
                if (ammo.AmmunitionType.Name != box.GetName()) continue;
                int before = storageManager.GetItemCount(ammo.GetName()), most = databaseManager.GetInfo(gun.StatFamily).CapacityOf(gun, statsManager);
                if (before <= most * LeastEmpty && storageManager.ChangeAmmoWithAmmunitionBox(ammo.GetName(), most))
                    return (ammo, storageManager.GetItemCount(ammo.GetName()) - before);
            }
        }
        return default;
    }

    private T Give<T>(Key<T> item, int amount) where T : class, IInfo
    {
        storageManager.ChangeItemCount(item.Name, amount, forceSave: false);
        return databaseManager.GetInfo(item);
    }

    private void Say(string text, MessageType kind, string icon)
        => commonGameUIController.CreateInGameMessage(text, kind, icon != "" ? icon : null, IconSize);
}
