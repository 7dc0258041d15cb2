using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Storage;

/// <summary>
/// The player's belongings: the count of each item, and what is unlocked. Prizes and payments are saved to the disk at once; <c>forceSave</c> does so
/// with any other change.
/// </summary>
public interface IStorageManager : IBean, IEventController<StorageEvent, StorageEventParameters>
{
    int Money { get; set; }
    int Gems { get; set; }
    int Lvl { get; set; }
    int SkillPoints { get; set; }

    bool IsItemBought(string itemId);

    bool IsItemUnlocked(string itemId);

    void UnlockItem(string itemId);

    int GetItemCount(string itemId);

    void SetItemCount(string itemId, int newCount, bool forceSave);

    /// <summary>Appends what a reward window shows of these rewards.</summary>
    void GetUIRewardItems(IReadOnlyList<Reward> rewards, List<RewardItem> uiRewards);

    /// <summary>
    /// Grants a reward; every prize goes through here. A gun comes with ammunition, a thrown weapon in whole clips, a pack of forms with its forms,
    /// and rented things start their time.
    /// </summary>
    /// <returns>False if it is something that one has only once, and the player has it already.</returns>
    bool GiveReward(Reward reward, AutoEquip equips = AutoEquip.Usual);

    /// <summary>Grants rewards, and returns what a reward window shows of those that were really given.</summary>
    IReadOnlyList<RewardItem> GiveRewards(IReadOnlyList<Reward> rewards, AutoEquip equips = AutoEquip.Usual);

    /// <summary>Changes the count of an item, which never falls below 0.</summary>
    void ChangeItemCount(string itemId, int amount, bool forceSave);

    /// <summary>Appends the records of everything that is owned, in the order of the content.</summary>
    void GetAllItems(List<IInfo> allItems);

    /// <summary>The id under which the rounds in the weapon itself are counted.</summary>
    string GetAmmoTypeCartridge(string weaponName);

    /// <summary>Fills the clip of a gun that somebody has just got.</summary>
    void LoadNewGun(RangeWeaponInfo gun);

    /// <summary>Opens an ammunition box. False if there is none or nothing more can be carried.</summary>
    bool ChangeAmmoWithAmmunitionBox(string ammoName, int maxAmmo);
}
