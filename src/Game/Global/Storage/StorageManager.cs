/*
 * Holds how many the player has of each item, in one dictionary that also counts currencies,
 * ammunition and the rounds in a gun's clip, beside a list of unlocked items. PostResolved loads
 * both and hands out the default equipment. Count changes go through ApplyCount, which saves and
 * raises the change event, and its result decides whether spending is tracked. GiveReward builds
 * on that: it passes rentals to the managers that keep their time, and otherwise counts the item,
 * equips it if wanted and supplies ammunition.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Statistics;

namespace Halyard.Game.Global.Storage;

[Singleton]
[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager), typeof(ISlotsManager), typeof(IGameStatisticsManager))]
public sealed class StorageManager : Component, IStorageManager, IPostResolved
{
    /// <summary>Fraction of the largest ammunition that comes with a weapon.</summary>
    public const float AmmoPercentForIapWeapon = 0.5f;

    private const string CartridgeAmmoPrefix = "CartridgedAmmo:";
    private const string BoughtItemsKey = "BoughtItems", UnlockedItemsKey = "UnlockedItems";

    private readonly EventController<StorageEvent, StorageEventParameters> eventController = new();

    [Inject] private readonly IDatabaseManager databaseManager = null!;
    [Inject] private readonly IPreferenceManager preferenceManager = null!;
    [Inject] private readonly ISlotsManager slotsManager = null!;
    [Inject] private readonly IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private readonly IGameConditionManager gameConditionManager = null!;
    [Inject] private readonly BindoraContext context = null!;
    /// <summary>
    /// A missing name counts as 0, but an entry of 0 is kept: it shows that the item was there
    /// once.
    /// </summary>
    private Dictionary<string, int> boughtItems = [];
    private List<string> unlockedItems = [];

    public IReadOnlyList<DefaultEquip> DefaultEquips { get; init; } = [];

    /// <summary>Items that become the default of their slot as soon as the player has them.</summary>
    public IReadOnlyList<string> LaterDefaults { get; init; } = [];

    public int Money { get => GetItemCount(CurrencyInfo.Money); set => SetItemCount(CurrencyInfo.Money, value, false); }

    public int Gems { get => GetItemCount(CurrencyInfo.Gems); set => SetItemCount(CurrencyInfo.Gems, value, false); }

    public int Lvl { get => GetItemCount(CurrencyInfo.Level); set => SetItemCount(CurrencyInfo.Level, value, false); }

    public int SkillPoints { get => GetItemCount(CurrencyInfo.SkillPoints); set => SetItemCount(CurrencyInfo.SkillPoints, value, false); }

    EventController<StorageEvent, StorageEventParameters> IEventController<StorageEvent, StorageEventParameters>.Events => eventController;

    public void PostResolved()
    {
        World.Report.Add("money", () => Money);
        boughtItems = preferenceManager.LoadValue(BoughtItemsKey, boughtItems);
        unlockedItems = preferenceManager.LoadValue(UnlockedItemsKey, unlockedItems);
        foreach (var item in DefaultEquips)
        {
            // Tests for an entry, not for ownership, so a default that he has used up is not
            // handed out again. Abilities are set anew each time.
            if (!item.IsAbility && boughtItems.ContainsKey(item.Name)) continue;
            SetItemCount(item.Name, item.Count, false);
            if (databaseManager.FindInfo<RangeWeaponInfo>(item.Name) is { } gun) LoadNewGun(gun);
            if (!item.NeedEquip) continue;
            slotsManager.EquipItem(item.Name);
            if (item.SetDefault) slotsManager.SetItemAsDefault(item.Name);
        }
        // Covers what is owned at the start; ApplyCount does the same when a count rises from zero
        // later.
        foreach (string item in LaterDefaults.Where(IsItemBought)) slotsManager.SetItemAsDefault(item);
    }

    public bool IsItemBought(string itemId) => GetItemCount(itemId) > 0;

    public bool IsItemUnlocked(string itemId) => unlockedItems.Contains(itemId);

    public void UnlockItem(string itemId)
    {
        if (IsItemUnlocked(itemId)) return;
        unlockedItems.Add(itemId);
        preferenceManager.SaveValue(UnlockedItemsKey, unlockedItems);
    }

    public int GetItemCount(string itemId) => boughtItems.GetValueOrDefault(itemId);

    public void SetItemCount(string itemId, int newCount, bool forceSave)
    {
        // Read before ApplyCount overwrites it. The difference is a long because two ints can lie
        // further apart than an int can hold.
        int oldCount = GetItemCount(itemId);
        if (ApplyCount(itemId, newCount, forceSave)) TrackItemsChange(itemId, (long)newCount - oldCount);
    }

    /// <summary>
    /// The count stays between 0 and the largest int: taking 50 from 30 leaves 0. If clamping
    /// leaves it as it was, nothing is saved, raised or tracked.
    /// </summary>
    public void ChangeItemCount(string itemId, int amount, bool forceSave)
    {
        if (amount == 0) return;
        // Whoever has more than can be counted keeps the greatest number instead of starting again from below.
        long newCount = Math.Clamp((long)GetItemCount(itemId) + amount, 0, int.MaxValue);
        if (ApplyCount(itemId, (int)newCount, forceSave)) TrackItemsChange(itemId, amount);
    }

    /// <summary>
    /// Adds to the caller's list without clearing it. Owned names that have no info in the database
    /// are left out.
    /// </summary>
    public void GetAllItems(List<IInfo> allItems)
    {
        foreach (var info in databaseManager.GetAllInfoByType<IInfo>())
            if (IsItemBought(info.GetName())) allItems.Add(info);
    }

    public void GetUIRewardItems(IReadOnlyList<Reward> rewards, List<RewardItem> uiRewards)
    {
        // Rewards that the convertor cannot show are skipped, so the result can be shorter than
        // the input.
        var convertor = context.InjectDependenciesTo<RewardConvertor>();
        foreach (var reward in rewards)
            if (convertor.TryToRewardItem(reward, out var item)) uiRewards.Add(item);
    }

    /// <summary>
    /// False only if the item can be owned just once and he had it already. GiveRewards leaves such
    /// rewards out of the window.
    /// </summary>
    public bool GiveReward(Reward reward, AutoEquip equips = AutoEquip.Usual)
    {
        preferenceManager.EmergencySave();
        string id = reward.RewardName.Name;
        var info = databaseManager.GetInfo<IInfo>(id);
        // Rentals end here: a manager keeps their time, and RentItem sets the count itself, so
        // nothing below applies to them.
        if (info is ShopItemInfo { OwnershipType: OwnershipType.Rent } rented)
        {
            if (rented is BuffInfo) context.GetBean<IBuffManager>().AddBuff(id, rented.RentTimeInSeconds, BuffDurationType.ByUserPayStatus);
            else context.GetBean<IRentManager>().RentItem(id, rented.RentTimeInSeconds);
            return true;
        }

        // The item is now his for good. A rental still running would take it away when its time
        // ends.
        if (info is ShopItemInfo { RentPrice: > 0 }) context.GetBean<IRentManager>().KeepItem(id);
        // Must be read before the counts change below.
        bool isNew = !IsItemBought(id), isCounted = RewardConvertor.IsCounted(info);
        // A consumable weapon counts as plural, but the weapon itself is held once; its number is
        // kept as rounds by GiveAmmo.
        if (isCounted && info is not WeaponInfo) ChangeItemCount(id, reward.Count, false);
        else if (isNew) SetItemCount(id, 1, false);

        if (info is ArchetypePackShopInfo pack)
            foreach (var form in pack.Archetypes) GiveForm(databaseManager.GetInfo(form));
        // Most kinds are equipped only when new, but a support item with each reward. The caller's
        // flags must include its kind.
        if ((isNew || info is SupportItemInfo) && (equips & KindOf(info)) != 0) EquipNewItem(id);
        // Also runs for a gun that he owns already, so a repeated reward can still bring rounds.
        if (info is RangeWeaponInfo weapon) GiveAmmo(weapon, reward.Count);
        return isNew || isCounted;

        static AutoEquip KindOf(IInfo info) => info switch
        {
            WeaponInfo => AutoEquip.Weapons,
            ClothesInfo and not MaskInfo => AutoEquip.Clothes,
            SupportItemInfo => AutoEquip.Support,
            ComplexItem => AutoEquip.Sets,
            _ => AutoEquip.Nothing,
        };
    }

    public IReadOnlyList<RewardItem> GiveRewards(IReadOnlyList<Reward> rewards, AutoEquip equips = AutoEquip.Usual)
    {
        var items = new List<RewardItem>();
        // GiveReward runs inside the filter. The spread goes through it once, so each reward is
        // given a single time, and before the entries for the window are made.
        GetUIRewardItems([.. rewards.Where(reward => GiveReward(reward, equips))], items);
        return items;
    }

    /// <summary>
    /// Rounds in a clip are counted like items, under this name, apart from the reserve kept under
    /// the ammunition's own name.
    /// </summary>
    public string GetAmmoTypeCartridge(string weaponName) => CartridgeAmmoPrefix + weaponName;

    /// <summary>
    /// Fills the clip without taking from the reserve, and leaves a full one alone. Consumable
    /// weapons and those without ammunition have no clip count.
    /// </summary>
    public void LoadNewGun(RangeWeaponInfo gun)
    {
        string clip = GetAmmoTypeCartridge(gun.GetName());
        if (!gun.IsConsumableWeapon && !gun.AmmoType.IsNone && GetItemCount(clip) < gun.CartridgeClipSize) SetItemCount(clip, gun.CartridgeClipSize, false);
    }

    /// <summary>
    /// Opens one box. Returns false and changes nothing if the ammunition is unknown, there is no
    /// box, or the rounds have reached maxAmmo.
    /// </summary>
    public bool ChangeAmmoWithAmmunitionBox(string ammoName, int maxAmmo)
    {
        var ammo = databaseManager.GetAllInfoByType<AmmoInfo>().FirstOrDefault(info => info.GetName() == ammoName);
        if (ammo == null) return false;
        string boxName = ammo.AmmunitionType.Name;
        int boxes = GetItemCount(boxName), rounds = GetItemCount(ammoName);
        if (boxes <= 0 || rounds >= maxAmmo) return false;
        float rate = databaseManager.GetInfo<AmmunitionBoxInfo>(boxName).GetAmmunitionRate(ammoName, boxName);
        SetItemCount(boxName, boxes - 1, false);
        // With a rate of 0.25 and maxAmmo 200 a box holds 50 rounds: 120 become 170, and 180 stop
        // at 200.
        SetItemCount(ammoName, Math.Min(maxAmmo, rounds + (int)(rate * maxAmmo)), false);
        return true;
    }

    /// <summary>Sets a count. False if it was the same already.</summary>
    private bool ApplyCount(string itemId, int newCount, bool forceSave)
    {
        int oldCount = GetItemCount(itemId);
        // Stored even if the count is the same, so setting an unknown name to 0 leaves an entry.
        boughtItems[itemId] = newCount;
        if (newCount == oldCount) return false;
        preferenceManager.SaveValue(BoughtItemsKey, boughtItems);
        // Whoever pays wants to keep what he gets for it.
        if (forceSave || (newCount < oldCount && databaseManager.FindInfo<CurrencyInfo>(itemId) != null)) preferenceManager.EmergencySave();
        if (oldCount <= 0 && LaterDefaults.Contains(itemId)) slotsManager.SetItemAsDefault(itemId);
        // Raised after the new count is stored, so listeners that ask the storage see it.
        eventController.RaiseEvent<StorageChangeCountEvent>(new(itemId, oldCount, newCount));
        return true;
    }

    private void TrackItemsChange(string itemId, long amount)
    {
        if (amount >= 0) return;
        // Negated as a long, because the lowest int has no positive counterpart.
        int spent = (int)Math.Min(-amount, int.MaxValue);
        if (itemId == CurrencyInfo.Money) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.SpendMoney, spent);
        if (itemId == CurrencyInfo.Gems) gameStatisticsManager.SendSimpleEvent(GameStatisticsType.SpendGems, spent);
    }

    /// <summary>Equips a new item, but not in the tutorial, which dresses the hero by itself.</summary>
    private void EquipNewItem(string id)
    {
        if (!slotsManager.IsItemEquipped(id) && !gameConditionManager.IsTutorialActive()) slotsManager.EquipItem(id);
    }

    /// <summary>Gives a form, with its guns loaded.</summary>
    private void GiveForm(ArchetypeInfo form)
    {
        SetItemCount(form.GetName(), 1, false);
        // Only the form gets a count. Its guns get reserve rounds and a full clip, but are not
        // entered as owned items.
        foreach (var weapon in form.Weapons)
        {
            if (databaseManager.GetInfo(weapon) is not RangeWeaponInfo gun) continue;
            GiveAmmo(gun, 1);
            LoadNewGun(gun);
        }
    }

    private void GiveAmmo(RangeWeaponInfo weapon, int count)
    {
        string ammo = weapon.AmmoType.Name;
        if (weapon.IsConsumableWeapon)
        {
            // Only whole clips are handed out.
            long clip = Math.Max(1, weapon.CartridgeClipSize);
            // Rounds up: 5 rounds in clips of 4 make (5 + 3) / 4 = 2 clips, so 8 rounds. A
            // negative count gives none, and the long keeps large counts from overflowing.
            long clips = (Math.Max(0, count) + clip - 1) / clip;
            ChangeItemCount(ammo, (int)Math.Min(clips * clip, int.MaxValue), false);
        }
        else if (!weapon.AmmoType.IsNone)
        {
            // Fills up to half the maximum instead of adding, whatever the count: with MaxAmmo 90
            // the target is 45, so 20 rounds become 45 and 60 stay.
            int target = (int)MathF.Round(weapon.MaxAmmo * AmmoPercentForIapWeapon);
            if (GetItemCount(ammo) < target) SetItemCount(ammo, target, false);
        }
    }
}
