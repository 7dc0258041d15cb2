using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Storage;

/// <summary>
/// What the player owns: how many of each thing, and what is unlocked. Prizes and payments are brought to the disk at once; <c>forceSave</c>
/// does so with any other change.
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

    /// <summary>Adds what a reward window shows of these rewards.</summary>
    void GetUIRewardItems(IReadOnlyList<Reward> rewards, List<RewardItem> uiRewards);

    /// <summary>
    /// The one routine that grants a prize. A gun comes with ammunition, a thrown weapon in whole clips, a pack of forms with its forms,
    /// and what is only rented starts its time.
    /// </summary>
    /// <returns>False if it is something that one has only once, and the player has it already.</returns>
    bool GiveReward(Reward reward, AutoEquip equips = AutoEquip.Usual);

    /// <summary>Grants each reward, and answers what a reward window shows of those that were really given.</summary>
    IReadOnlyList<RewardItem> GiveRewards(IReadOnlyList<Reward> rewards, AutoEquip equips = AutoEquip.Usual);

    /// <summary>Adds or takes away; nobody owns less than nothing.</summary>
    void ChangeItemCount(string itemId, int amount, bool forceSave);

    /// <summary>Adds the record of everything that is owned, in the order of the content.</summary>
    void GetAllItems(List<IInfo> allItems);

    /// <summary>The id under which the rounds in the weapon itself are counted.</summary>
    string GetAmmoTypeCartridge(string weaponName);

    /// <summary>Opens a box of rounds. False if there is none or nothing more can be carried.</summary>
    bool ChangeAmmoWithAmmunitionBox(string ammoName, int maxAmmo);
}
