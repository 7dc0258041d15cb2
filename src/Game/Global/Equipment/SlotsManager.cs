/*
 * Turns item names into changes of equipment, and answers what is equipped at the moment.
 * EquipItem first clears what conflicts with the new item, then sends it to a handler or to the
 * multi-part steps for support items, forms and sets; UnequipItem undoes this by kind, and both
 * end by refilling free ability slots. Handlers hold the items of their kinds, while the current
 * form, its pack and the list of equipped sets live here. PostResolved has to run before the other
 * methods, because it creates the handlers and loads the sets.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop.Preview;

namespace Halyard.Game.Global.Equipment;

/// <summary>
/// Passes each item to the handler of its kind, and keeps what spans several kinds itself: the hero's form, sets, and the clothes of support items.
/// It provides the stats of equipment and skills.
/// </summary>
[Singleton]
[PostResolveDependency(typeof(IDatabaseManager), typeof(IPreferenceManager))]
public sealed class SlotsManager : Component, ISlotsManager, IStatsSource, IPostResolved
{
    public const int ActiveAbilitySlotsCount = 3, PassiveAbilitySlotsCount = 3, AllSlotsCount = ActiveAbilitySlotsCount + PassiveAbilitySlotsCount;

    private const string BlockedItemKey = "BlockedEventItem";

    private readonly EventController<SlotsEquipmentEvent, SlotsEquipmentEventParameters> eventController = new();

    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private BindoraContext context = null!;
    [Inject] private IShopPreviewManager shopPreviewManager = null!;

    private WeaponEquipmentHandler weaponEquipmentHandler = null!;
    private ClothesEquipmentHandler clothesEquipmentHandler = null!;
    private SkillEquipmentHandler skillEquipmentHandler = null!;
    private AbilityEquipmentHandler abilityEquipmentHandler = null!;
    private SupportItemEquipmentHandler supportItemEquipmentHandler = null!;
    private EquipmentHandler[] allEquipmentHandlers = [];
    /// <summary>
    /// The form and its pack are not saved here: PostResolved starts from the default pack and its
    /// first form.
    /// </summary>
    private ArchetypeInfo currentArchetype = null!;
    private ArchetypePackShopInfo currentArchetypePackInfo = null!;
    /// <summary>
    /// Holds just the sets themselves. Their parts are equipped in the handlers, so both sides must
    /// change together, as EquipAsComplexItem and UnEquipAsComplexItem do.
    /// </summary>
    private SavedItems<ComplexItem> equippedComplexItems = null!;

    /// <summary>All records that can be equipped, in the order of the content.</summary>
    private IReadOnlyList<ShopItemInfo> allItemsDb = [];

    public event Action? StatsChanged;

    EventController<SlotsEquipmentEvent, SlotsEquipmentEventParameters>
        IEventController<SlotsEquipmentEvent, SlotsEquipmentEventParameters>.Events => eventController;

    private ArchetypePackShopInfo DefaultPack => databaseManager.GetInfo<ArchetypePackShopInfo>(ArchetypePackShopInfo.Default);

    public void PostResolved()
    {
        currentArchetypePackInfo = DefaultPack;
        currentArchetype = FirstFormOf(currentArchetypePackInfo);
        allEquipmentHandlers =
        [
            weaponEquipmentHandler = context.InjectDependenciesTo(new WeaponEquipmentHandler(this)),
            clothesEquipmentHandler = context.InjectDependenciesTo(new ClothesEquipmentHandler(this)),
            skillEquipmentHandler = context.InjectDependenciesTo(new SkillEquipmentHandler(this)),
            abilityEquipmentHandler = context.InjectDependenciesTo(new AbilityEquipmentHandler(this)),
            supportItemEquipmentHandler = context.InjectDependenciesTo(new SupportItemEquipmentHandler(this)),
        ];
        equippedComplexItems = new("EquippedComplexItems", preferenceManager, databaseManager, World.Log);
        // Needs the handlers and the loaded sets, so it comes after both.
        FillFreeAbilitySlots();
        allItemsDb = databaseManager.GetAllInfoByType<ShopItemInfo>();
    }

    public void EquipItem(string itemId)
    {
        var item = databaseManager.GetInfo<IInfo>(itemId);

        // What the form refuses displaces nothing.
        if (item is ClothesInfo or SupportItemInfo or ComplexItem && currentArchetype.IsBlockedItem(itemId)) return;
        // Conflicts go first, while the old items still hold their slots; once the new item is in,
        // the search would find it instead of them.
        CheckComplexItemConflicts(item);
        switch (item)
        {
            case SupportItemInfo support:
                // A support item is up to three things: its clothes, the item itself and, if it
                // names one, an ability. UnEquipSupportItem takes the same three off.
                clothesEquipmentHandler.Equip(databaseManager.GetInfo(support.ClothesName));
                supportItemEquipmentHandler.Equip(support);
                if (!support.Ability.IsNone) abilityEquipmentHandler.Equip(databaseManager.GetInfo(support.Ability));
                break;
            case ArchetypeInfo form: EquipArchetype(form); break;
            case ArchetypePackShopInfo pack:
                // The pack is set before EquipArchetype raises its events, so listeners that ask
                // IsItemEquipped already get the new pack. A form chosen by itself leaves the pack
                // as it was.
                currentArchetypePackInfo = pack;
                EquipArchetype(FirstFormOf(pack));
                break;
            case ComplexItem set: EquipAsComplexItem(set); break;
            default: HandlerOf(item)?.Equip(item); break;
        }
        FillFreeAbilitySlots();
    }

    public void UnequipItem(string itemId)
    {
        var item = databaseManager.GetInfo<IInfo>(itemId);
        switch (item)
        {
            // Clothes that belong to a carried support item take the whole item with them. This
            // guarded case must stay ahead of the default, which would remove the clothes alone
            // and leave the item and its ability behind.
            case ClothesInfo clothes when supportItemEquipmentHandler.IsClothesPartOfEquippedSupportItem(clothes, out var carried):
                UnEquipSupportItem(carried);
                break;
            case SupportItemInfo support: UnEquipSupportItem(support); break;
            // The name does not matter here: any form or pack leads back to the default one.
            case ArchetypeInfo or ArchetypePackShopInfo: ReturnToDefaultArchetype(); break;
            case ComplexItem set: UnEquipAsComplexItem(set); break;
            default: HandlerOf(item)?.UnEquip(item); break;
        }
        FillFreeAbilitySlots();
    }

    public bool IsItemEquipped(string itemId)
    {
        foreach (var handler in allEquipmentHandlers)
            if (handler.IsEquipped(itemId)) return true;
        // Forms, packs and sets have no handler, so their names are compared here. A form and its
        // pack both count as equipped.
        return equippedComplexItems.Contains(itemId) || itemId == currentArchetype.GetName() || itemId == currentArchetypePackInfo.GetName();
    }

    public void GetAllEquippedItems(List<IInfo> allEquippedItems, string itemIdForPreview = "", bool isModelPreview = false)
    {
        // A set is previewed as its parts. What they would displace is left out of the result, and
        // they are appended at the end. A worn piece that is previewed again displaces itself, so
        // it is still listed once. The caller's list is added to, not cleared.
        var itemsForPreview = string.IsNullOrEmpty(itemIdForPreview) ? [] : PartsOf(databaseManager.GetInfo<IInfo>(itemIdForPreview));
        var conflictItems = itemsForPreview.SelectMany(DisplacedBy).ToHashSet();
        foreach (var item in allItemsDb)
            if (IsActual(item, isModelPreview) && !conflictItems.Contains(item)) allEquippedItems.Add(item);
        allEquippedItems.AddRange(itemsForPreview);
    }

    public void GetAllEquippedClothes(List<ClothesInfo> equippedClothes)
    {
        foreach (var item in allItemsDb)
            if (item is ClothesInfo clothes && clothesEquipmentHandler.IsEquipped(clothes.GetName())) equippedClothes.Add(clothes);
    }

    public ClothesInfo? GetClothInSlot(ClothesSlot slot) => clothesEquipmentHandler.GetClothesInSlot(slot);

    public SupportItemInfo? GetSupportItemInSlot(SupportItemSlot slot) => supportItemEquipmentHandler.GetSupportItemInSlot(slot);

    public void GetAllEquippedAbilities(Dictionary<AbilityInfo, int> abilitiesDict) => abilityEquipmentHandler.GetAllEquippedAbilities(abilitiesDict);

    public ShopItemInfo? FindRival(IInfo item)
    {
        // A slot of -1 means that the item competes for no ability slot. A set competes with the
        // first of its parts whose slot is not negative.
        int slot = item switch
        {
            AbilityInfo ability when !ability.IsOnlyForForms(databaseManager) => ability.AbilitySlot,
            ComplexItem set => set.ItemList.Select(part => part.AbilitySlot).FirstOrDefault(slot => slot >= 0, -1),
            _ => -1,
        };
        if (slot < 0 || IsItemEquipped(item.GetName()) || abilityEquipmentHandler.GetAbilityInSlot(slot) is not { } rival) return null;
        // If an equipped set claims the slot, the whole set is the rival, since losing one ability
        // would break it up; otherwise it is the ability found there.
        return equippedComplexItems.All.FirstOrDefault(set => Array.Exists(set.ItemList, part => part.AbilitySlot == slot)) ?? (ShopItemInfo)rival;
    }

    public void LendAbility(AbilityInfo ability) => abilityEquipmentHandler.Lend(ability);

    public void TakeAbilityBack(AbilityInfo ability) => abilityEquipmentHandler.TakeBack(ability);

    public void SetItemAsDefault(string itemName)
    {
        var item = databaseManager.GetInfo<IInfo>(itemName);
        // Skills are passed over, because their handler has no default and would just log the
        // request.
        if (item is ComplexItem set) EquipAsComplexItem(set);
        else if (item is not StatSkillInfo) HandlerOf(item)?.SetAsDefault(item);
    }

    public ArchetypeInfo GetEquippedArchetype() => currentArchetype;

    public bool CheckItemLock(string itemId, IReadOnlyList<string> inaccessibleItems, bool isServerTime)
    {
        // A lock for good is a saved flag per item and outlasts the list. It is written only when
        // isServerTime is true; otherwise the item is locked just while the list names it. Either
        // way a locked item is taken off at once.
        bool isLockedForGood = preferenceManager.LoadValue(BlockedItemKey + itemId, false);
        if (!isLockedForGood && !inaccessibleItems.Contains(itemId)) return false;
        if (IsItemEquipped(itemId)) UnequipItem(itemId);
        if (isServerTime && !isLockedForGood) preferenceManager.SaveValue(BlockedItemKey + itemId, true);
        return true;
    }

    /// <summary>Appends the modifiers of clothes and skills, which count in every form.</summary>
    public void GetStats(List<StatsUpgrade> stats)
    {
        foreach (var item in allItemsDb)
        {
            if (item is ClothesInfo clothes && clothesEquipmentHandler.IsEquipped(item.GetName())) stats.AddRange(clothes.StatsUpgrade);
            else if (item is StatSkillInfo skill && skillEquipmentHandler.IsEquipped(item.GetName())) stats.Add(new(skill.StatTypeName, skill.IncreaseArg));
        }
    }

    internal void Raise(EquipmentType equipmentType, IInfo item, bool equip)
    {
        // The event goes out before StatsChanged, so its listeners have reacted by the time the
        // stats are read again.
        eventController.RaiseEvent<SlotsEquipmentEvent>(new(equipmentType, item, equip));
        StatsChanged?.Invoke();
    }

    /// <summary>The handler of an item's kind, if a single one is responsible.</summary>
    private EquipmentHandler? HandlerOf(IInfo item) => item switch
    {
        ClothesInfo => clothesEquipmentHandler,
        WeaponInfo => weaponEquipmentHandler,
        StatSkillInfo => skillEquipmentHandler,
        AbilityInfo => abilityEquipmentHandler,
        _ => null,
    };

    /// <summary>
    /// A blocked weapon stays equipped but is not listed, unless the form has OverrideWeapon. For a
    /// model preview the form is ignored and being equipped is enough.
    /// </summary>
    private bool IsActual(IInfo item, bool isModelPreview) => item is WeaponInfo && !isModelPreview
        ? IsItemEquipped(item.GetName()) && (currentArchetype.OverrideWeapon || !currentArchetype.IsBlockedItem(item.GetName()))
        : IsItemEquipped(item.GetName());

    /// <summary>The items that an item would replace; null for each of its slots that is free.</summary>
    private IEnumerable<IInfo?> DisplacedBy(IInfo item)
    {
        if (item is WeaponInfo weapon) yield return weaponEquipmentHandler.GetWeaponInSlot(weapon.WeaponSlot);
        foreach (var slot in (item as ClothesInfo)?.OccupiedSlots ?? [])
        {
            if (GetClothInSlot(slot) is not { } worn) continue;
            yield return worn;
            // Clothes and their support item leave together, so each side names the other: here
            // the clothes lead to the item, below the item leads to its clothes.
            if (supportItemEquipmentHandler.IsClothesPartOfEquippedSupportItem(worn, out var support)) yield return support;
        }

        foreach (var slot in (item as SupportItemInfo)?.ItemSlots ?? [])
        {
            if (GetSupportItemInSlot(slot) is not { } carried) continue;
            yield return carried;
            yield return databaseManager.GetInfo(carried.ClothesName);
        }
    }

    /// <summary>Unequips a support item before its clothes: only they raise an event, and its listeners must find the back free.</summary>
    private void UnEquipSupportItem(SupportItemInfo support)
    {
        supportItemEquipmentHandler.UnEquip(support);
        clothesEquipmentHandler.UnEquip(databaseManager.GetInfo(support.ClothesName));
        if (!support.Ability.IsNone) abilityEquipmentHandler.UnEquip(databaseManager.GetInfo(support.Ability));
    }

    /// <summary>Equips the abilities of what is worn in slots that have become free: a jetpack and a flying suit share one, and whichever stays on must fly.</summary>
    private void FillFreeAbilitySlots()
    {
        // Sets come before the backpack, so a set's ability wins a slot that both could fill.
        // Taking off a flying suit frees the slot, and the jetpack's ability then moves in.
        foreach (var set in equippedComplexItems.All)
            foreach (var part in set.ItemList)
                if (part.IsAbility) FillIfFree(part.Name.Name, part.AbilitySlot);
        if (GetSupportItemInSlot(SupportItemSlot.BackPack) is { Ability.IsNone: false } support)
            FillIfFree(support.Ability.Name, databaseManager.GetInfo(support.Ability).AbilitySlot);

        void FillIfFree(string ability, int slot)
        {
            // An occupied slot is left alone, so this can run after every change without replacing
            // an ability that is already there.
            if (abilityEquipmentHandler.GetAbilityInSlot(slot) == null) abilityEquipmentHandler.EquipAbilityInSlot(ability, slot);
        }
    }

    // Forms.
    private ArchetypeInfo FirstFormOf(ArchetypePackShopInfo pack) => databaseManager.GetInfo(pack.Archetypes[0]);

    private void EquipArchetype(ArchetypeInfo form)
    {
        // The old form is announced as removed while it is still current. The new one must then be
        // set before UnequipArchetypeBlockItems, which reads currentArchetype to learn what is
        // blocked.
        Raise(EquipmentType.Archetype, currentArchetype, false);
        currentArchetype = form;
        UnequipArchetypeBlockItems();
        foreach (var handler in allEquipmentHandlers) handler.EquipArchetype(form);
        AnnounceArchetype();
    }

    private void ReturnToDefaultArchetype()
    {
        Raise(EquipmentType.Archetype, currentArchetype, false);
        var form = FirstFormOf(DefaultPack);
        // Handlers switch first, so whatever they raise still finds the old form here. Form and
        // pack then change together, before the announcement and the mannequin rely on them.
        foreach (var handler in allEquipmentHandlers) handler.EquipArchetype(form);
        (currentArchetype, currentArchetypePackInfo) = (form, DefaultPack);
        AnnounceArchetype();
    }

    private void AnnounceArchetype()
    {
        Raise(EquipmentType.Archetype, currentArchetype, true);
        shopPreviewManager.SetUpMannequin();
    }

    /// <summary>Unequips what the form blocks. Sets are removed as a whole.</summary>
    private void UnequipArchetypeBlockItems()
    {
        // ToList copies the matches, because UnEquipAsComplexItem removes from the list being
        // read, and changing it during the loop would throw.
        foreach (var set in equippedComplexItems.All.Where(set => currentArchetype.IsBlockedItem(set.GetName())).ToList()) UnEquipAsComplexItem(set);
        foreach (var support in supportItemEquipmentHandler.GetConflictArchetypeEquippedSupportItems(currentArchetype)) UnEquipSupportItem(support);
    }

    // Sets.
    private IInfo[] PartsOf(IInfo item) => item is ComplexItem set ? Array.ConvertAll(set.ItemList, part => databaseManager.GetInfo(part.Name)) : [item];

    /// <summary>Unequips the sets and support items that share a slot with the item.</summary>
    private void CheckComplexItemConflicts(IInfo item)
    {
        if (item is AbilityInfo)
        {
            // Without its ability a flying suit would still claim to fly. A jetpack flies as the suit does, so both can be worn.
            if (FindRival(item) is ComplexItem rival) UnEquipAsComplexItem(rival);
            return;
        }
        ComplexSlotsEquipment candidate = new(), complexSlotsEquipment = new();
        // Collects the slots the new item would take. A support item is represented by its
        // clothes, and a set by all its parts.
        foreach (var part in PartsOf(item is SupportItemInfo support ? databaseManager.GetInfo(support.ClothesName) : item))
            candidate.Take(part, part.GetName(), abilityEquipmentHandler);
        // Parts are entered under the name of their set, so a conflict over any part gives back
        // the set to remove.
        foreach (var set in equippedComplexItems.All)
            foreach (var part in PartsOf(set)) complexSlotsEquipment.Take(part, set.GetName(), abilityEquipmentHandler);

        foreach (string set in complexSlotsEquipment.GetConflictItems(candidate)) UnEquipAsComplexItem(databaseManager.GetInfo<ComplexItem>(set));
        // Support items are not part of the sets, so they are found through the clothes slots the
        // candidate needs.
        foreach (var slot in candidate.ClothesSlots)
            if (GetClothInSlot(slot) is { } worn && supportItemEquipmentHandler.IsClothesPartOfEquippedSupportItem(worn, out var carried))
                UnEquipSupportItem(carried);
    }

    private void EquipAsComplexItem(ComplexItem set)
    {
        // Repeats the check of EquipItem, because SetItemAsDefault comes here directly.
        if (currentArchetype.IsBlockedItem(set.GetName())) return;
        // The set is recorded before its parts are equipped, so listeners to their events already
        // find it equipped.
        equippedComplexItems.Add(set);
        equippedComplexItems.Save();
        foreach (var part in set.ItemList)
        {
            var item = databaseManager.GetInfo(part.Name);
            // An ability goes into the slot that the set gives it. Clothes and weapons find their
            // own through their handlers, and other kinds of part are skipped.
            if (part.IsAbility) abilityEquipmentHandler.EquipAbilityInSlot(item.GetName(), part.AbilitySlot);
            else if (item is ClothesInfo or WeaponInfo) HandlerOf(item)!.Equip(item);
        }
    }

    private void UnEquipAsComplexItem(ComplexItem set)
    {
        // Removed before its parts, so listeners to their events no longer find the set, and a
        // later FillFreeAbilitySlots does not bring its abilities back.
        equippedComplexItems.Remove(set);
        foreach (var item in PartsOf(set))
            if (item is not StatSkillInfo) HandlerOf(item)?.UnEquip(item);
        equippedComplexItems.Save();
    }
}
