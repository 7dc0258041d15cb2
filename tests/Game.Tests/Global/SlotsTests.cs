/*
 * Tests which item holds which slot when things are put on, taken off, lent, previewed or blocked,
 * and what of it survives a restart. The constructor opens a MenuDesk over a preferences file in a
 * temporary folder, and Start subscribes to the equipment events, which collect in told. Do
 * carries out one signed order and returns its events as text, while Equipped and Abilities read
 * the resulting state. Restart closes the desk and opens another over the same file. xUnit creates
 * a new instance for each test case, so each starts with an empty folder.
 */
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Shop.Cards;
using Halyard.Game.Global.Storage;

namespace Halyard.Game.Tests.Global;

public sealed class SlotsTests : IDisposable
{
    private const string Bare = "Clothes/Default/DefaultSkin", Suit = "Clothes/Body/Skin5", Cap = "Clothes/Head/Hat/Hat1";
    private const string Fist = "Weapon/Melee/Fist", Pistol = "Weapon/Pistol/Pistol9mm", Sheet = "Item/Parachute/Infantry", Wing = "Item/Parachute/Glider";

    /// <summary>
    /// Outlives the desks: a restart finds its preferences here, and Dispose deletes it.
    /// </summary>
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    /// <summary>
    /// Signed short names of the changes in the order announced, such as "+Hat1". The listeners of
    /// successive desks write to this same list.
    /// </summary>
    private readonly List<string> told = [];
    private MenuDesk desk = null!;

    /// <summary>
    /// Start must come first, because Slots reads from the desk it creates. Restart does not repeat
    /// the call that makes Kick the default. Anything announced up to here is cleared away.
    /// </summary>
    public SlotsTests()
    {
        Start();
        Slots.SetItemAsDefault("Kick");
        told.Clear();
    }

    /// <summary>
    /// Asked from the current desk on each use, so it stays right after Restart has replaced the
    /// desk.
    /// </summary>
    private ISlotsManager Slots => desk.Get<ISlotsManager>();

    /// <summary>
    /// The steps build on one another. A default returns when its slot is freed, as DefaultSkin
    /// does, but P20 leaves the pistol slot empty because Pistol9mm is no default. A parachute is
    /// announced twice, once for the item and once for the clothes that go with it, and both have
    /// the same last name. A skill is added once and can't be taken off.
    /// </summary>
    [Fact]
    public void What_is_put_on_displaces_what_took_its_slots_and_defaults_come_back()
    {
        (string Order, string Events)[] steps =
        [
            ("+" + Cap, "+Hat1"),
            ("+" + Suit, "-DefaultSkin +Skin5"),
            ("+" + Suit, "-Skin5 +Skin5"),
            ("-" + Suit, "-Skin5 +DefaultSkin"),
            ("-" + Suit, ""),
            ("+Weapon/Pistol/P20", "-Pistol9mm +P20"),
            ("-Weapon/Pistol/P20", "-P20"),
            ("+PunchWithExplosion", "+PunchWithExplosion"),
            ("-PunchWithExplosion", "-PunchWithExplosion +Kick"),
            ("+Stat/MaxHP/lvl1", "+lvl1"),
            ("+Stat/MaxHP/lvl1", ""),
            ("-Stat/MaxHP/lvl1", ""),
            ("+" + Sheet, "+Infantry +Infantry"),
            ("+" + Wing, "-Infantry +Glider +Glider"),
            ("-Clothes/Parachutes/Glider", "-Glider"),
            ("+Ammo/9mm", ""),
        ];
        // The order stands on both sides, so that a failure names the step it happened in.
        foreach (var (order, events) in steps) Assert.Equal((order, events), (order, Do(order)));
        // The cap from the first step is still on, since no later step claimed its slot.
        Assert.Equal([Bare, Cap, "Stat/MaxHP/lvl1", Fist], Equipped<ClothesInfo, StatSkillInfo, WeaponInfo>());
        // Only the glider's clothes were taken off, yet the support item has left its slot as
        // well.
        Assert.Null(Slots.GetSupportItemInSlot(SupportItemSlot.BackPack));
    }

    [Fact]
    public void All_but_the_form_is_the_same_after_a_restart_and_lost_records_are_dropped()
    {
        foreach (string item in (string[])[Suit, Wing, "Stat/MaxHP/lvl1", "Weapon/SMG/Chick", "Rope", "HerculesGloveComplex"]) Do("+" + item);
        string[] before = Equipped<IInfo, IInfo, IInfo>();
        Do("+ArchetypePack/Transformer");
        // Plants a record of an item that doesn't exist, which the next start has to drop without
        // losing the others.
        desk.Get<IPreferenceManager>().LoadValue("EquippedClothes", new List<string>()).Add("Clothes/Gone");
        Restart();

        Assert.Equal(before, Equipped<IInfo, IInfo, IInfo>());
        Assert.Equal("PunchWithExplosion:0 Rope:1", Abilities());
        // The default skin must still be known after the restart, not just the worn items.
        Assert.Equal("-Skin5 +DefaultSkin", Do("-" + Suit));
    }

    /// <summary>
    /// Puts on sets and breaks them up by their parts, and returns to the same starting state each
    /// time.
    /// </summary>
    [Fact]
    public void A_set_comes_off_whole_and_leaves_what_was_worn_before()
    {
        Do("+" + Cap);
        string[] before = Equipped<IInfo, IInfo, IInfo>();
        Assert.Equal("+HerculesGlove +PunchWithExplosion", Do("+HerculesGloveComplex"));
        Assert.Equal("+Cyclops +CyclopsLaser", Do("+CyclopsHelmComplex"));
        Do("-HerculesGloveComplex");
        // The laser's place is taken, so the helmet goes too: a set does not stay on in part.
        Assert.Equal("-Cyclops -CyclopsLaser +EyeLaser", Do("+Weapon/Gadget/EyeLaser"));
        Do("-Weapon/Gadget/EyeLaser");
        Assert.Equal(before, Equipped<IInfo, IInfo, IInfo>());

        // A flying suit is of no use once something else has taken the key of its flight.
        Do("+SteelSuitComplex");
        // The rival is named as the whole set and not as the part that holds the key, because the
        // whole set would come off.
        Assert.Equal("SteelSuitComplex", RivalOf("Rope"));
        Do("+Rope");
        Assert.Equal((false, "Kick:0 Rope:1"), (Slots.IsItemEquipped("SteelSuitComplex"), Abilities()));
        Do("-Rope");
        Assert.Equal(before, Equipped<IInfo, IInfo, IInfo>());
        // A robot's ability takes no key of his own.
        Assert.Equal(("Kick", null), (RivalOf("PunchWithExplosion"), RivalOf("LootAbility")));

        // A set that is off has no claim on a part that is worn by itself.
        Do("+Clothes/Head/Face/Cyclops");
        Assert.Equal("+EyeLaser", Do("+Weapon/Gadget/EyeLaser"));

        string? RivalOf(string item) => Slots.FindRival(desk.Get<IDatabaseManager>().GetInfo<ShopItemInfo>(item))?.GetName();
    }

    /// <summary>
    /// Suit and jetpack both want key 1. The one put on later gets it, and when that one leaves,
    /// the other takes the key again: Fly after the jetpack goes, Jetpack after the suit goes. Rope
    /// takes the key from both, and then the suit comes off as well.
    /// </summary>
    [Theory]
    [InlineData("+SteelSuitComplex +Item/Parachute/Jetpack -Item/Parachute/Jetpack", "Kick:0 Fly:1")]
    [InlineData("+SteelSuitComplex +Item/Parachute/Jetpack +Item/Parachute/Glider", "Kick:0 Fly:1")]
    [InlineData("+Item/Parachute/Jetpack +SteelSuitComplex -SteelSuitComplex", "Kick:0 Jetpack:1")]
    [InlineData("+SteelSuitComplex +Item/Parachute/Jetpack +Rope", "Kick:0 Rope:1")]
    [InlineData("+SteelSuitComplex +Item/Parachute/Jetpack -Item/Parachute/Jetpack -SteelSuitComplex", "Kick:0")]
    public void A_suit_and_a_jetpack_share_a_key_and_whichever_stays_on_flies(string orders, string abilities)
    {
        foreach (string order in orders.Split(' ')) Do(order);
        // The suit is expected on exactly when the expected text contains Fly, so the cases need
        // no extra column.
        Assert.Equal((abilities, abilities.Contains("Fly")), (Abilities(), Slots.IsItemEquipped("SteelSuitComplex")));
        Restart();
        Assert.Equal(abilities, Abilities());
    }

    /// <summary>
    /// Kick is lent over the glove's punch on key 0. A restart or TakeAbilityBack uncovers the
    /// punch again, and the rope on key 1 is not touched by either.
    /// </summary>
    [Fact]
    public void A_lent_ability_covers_his_own_and_is_gone_after_a_restart()
    {
        Restart();
        Do("+HerculesGloveComplex");
        var kick = desk.Get<IDatabaseManager>().GetInfo<AbilityInfo>("Kick");
        desk.Do(() => Slots.LendAbility(kick));
        Assert.Equal("Kick:0", Abilities());
        Do("+Rope");
        Assert.Equal("Kick:0 Rope:1", Abilities());
        Restart();
        Assert.Equal("PunchWithExplosion:0 Rope:1", Abilities());
        desk.Do(() => Slots.LendAbility(kick));
        desk.Do(() => Slots.TakeAbilityBack(kick));
        Assert.Equal("PunchWithExplosion:0 Rope:1", Abilities());
    }

    [Fact]
    public void The_kick_returns_to_its_key_and_no_ability_of_a_robot_takes_its_place()
    {
        // Preferences with a robot's ability on key 0, the rope on key 1 and four empty places;
        // the line below leaves all six defaults empty. The restart has to clear key 0 and keep
        // the rope.
        desk.Get<IPreferenceManager>().SaveValue("EquippedAbilities", (string[])["LootAbility", "Rope", "", "", "", ""]);
        desk.Get<IPreferenceManager>().SaveValue("DefaultEquippedAbilities", new string[6]);
        desk.Do(() => desk.Get<IStorageManager>().SetItemCount("LootAbility", 1, true));
        Restart();
        Assert.Equal("Rope:1", Abilities());
        // Merely owning the kick puts it on the free key, without an order to equip it.
        desk.Do(() => desk.Get<IStorageManager>().SetItemCount("Kick", 1, true));
        Assert.Equal("Kick:0 Rope:1", Abilities());
        Do("+HerculesGloveComplex");
        // Restarted while the glove covers the kick, so the kick must be remembered behind it.
        Restart();
        Do("-HerculesGloveComplex");
        Assert.Equal("Kick:0 Rope:1", Abilities());
        Assert.DoesNotContain(ShopActions.Of(desk.Get<IShopUIController>().GetItemInfoView("LootAbility")), choice => choice.Action == ShopAction.Equip);
    }

    [Fact]
    public void A_form_brings_its_weapons_in_the_best_grade_owned_keeps_his_skills_and_gives_all_back()
    {
        Do("+Stat/MaxHP/lvl1");
        Do("+" + Suit);
        // The better grade of one robot weapon is owned, so the form brings RPGEpic, but the plain
        // Pistol.
        desk.Get<IStorageManager>().SetItemCount("Weapon/RobotCar/RPGEpic", 1, false);
        string[] before = Equipped<IInfo, IInfo, IInfo>();

        Assert.Equal("-Default -Fist -Pistol9mm +TransformerFist +Pistol +RPGEpic -Kick +TransformerKick +LootAbility +ImpactLanding +Transformer",
            Do("+ArchetypePack/Transformer"));
        Assert.Equal(["Weapon/Transformer/TransformerFist", "Weapon/RobotCar/Pistol", "Weapon/RobotCar/RPGEpic"],
            Equipped<WeaponInfo, WeaponInfo, WeaponInfo>());
        Assert.Equal(112, desk.Get<IStatsManager>().GetStatValue(StatTypes.MaxHP));
        Assert.True(Slots.IsItemEquipped("ArchetypePack/Transformer"));
        // In the form an order for a human weapon changes nothing and announces nothing.
        Assert.Equal("", Do("+" + Pistol));
        // He makes a better gun.
        told.Clear();
        // Not an order through Do, hence the list is cleared by hand above. Owning the better
        // grade must swap the gun at once.
        desk.Do(() => desk.Get<IStorageManager>().SetItemCount("Weapon/RobotCar/PistolEpic", 1, false));
        Assert.Equal(["-Pistol", "+PistolEpic"], told);

        // The form ends although the order names Archetype/Superhero and not the pack that was put
        // on. PistolEpic comes off here, the grade that was swapped in meanwhile.
        Assert.Equal("-Transformer -TransformerFist -PistolEpic -RPGEpic +Fist +Pistol9mm -Kick +Default", Do("-Archetype/Superhero"));
        Assert.Equal(before, Equipped<IInfo, IInfo, IInfo>());
        Assert.Equal("Kick:0", Abilities());
    }

    /// <summary>
    /// The items are put on twice: before the form, which must take them off, and during it, when
    /// they must be refused. Afterwards the pistol alone returns; clothes, glider and suit stay
    /// off.
    /// </summary>
    [Fact]
    public void A_form_takes_off_and_refuses_what_it_blocks_but_only_puts_weapons_aside()
    {
        const string form = "Archetype/HumanMutant";
        var record = desk.Get<IDatabaseManager>().GetInfo<ArchetypeInfo>(form);
        Block<ClothesInfo>(nameof(record.BlockedClothes), Suit);
        Block<WeaponInfo>(nameof(record.BlockedWeapons), Pistol);
        Block<SupportItemInfo>(nameof(record.BlockedSupportItems), Wing);
        Block<ComplexItem>(nameof(record.BlockedComplexItems), "SteelSuitComplex");
        string[] blocked = [Suit, Pistol, Wing, "SteelSuitComplex"];
        foreach (string item in blocked) Do("+" + item);

        Do("+" + form);
        foreach (string item in blocked) Do("+" + item);
        Assert.Equal([Bare, Fist], Equipped<ClothesInfo, WeaponInfo, SupportItemInfo>());
        Do("-" + form);
        Assert.Equal([Bare, Fist, Pistol], Equipped<ClothesInfo, WeaponInfo, ComplexItem>());

        // Overwrites one of the form's lists with a single key; T is the kind of item that the
        // list holds.
        void Block<T>(string list, string item) where T : class, IInfo => typeof(ArchetypeInfo).GetProperty(list)!.SetValue(record, new Key<T>[] { new(item) });
    }

    [Theory]
    [InlineData(Suit, Bare)]
    [InlineData("Weapon/Melee/MonsterFist", Fist)]
    [InlineData("LootAbility", "Kick")]
    public void A_slot_has_one_default(string second, string first)
    {
        // For Kick this repeats the constructor's call, so naming the same default twice must be
        // accepted; only a different item for the slot throws.
        Slots.SetItemAsDefault(first);
        var error = Assert.Throws<InvalidOperationException>(() => Slots.SetItemAsDefault(second));
        Assert.Equal($"SlotsManager: default equipment conflict {second} {first}", error.Message);
    }

    [Fact]
    public void A_preview_stands_in_for_what_it_would_displace_and_changes_nothing()
    {
        Do("+" + Sheet);
        // The previewed suit replaces the bare skin and comes last, while the parachute and its
        // clothes stay. With the glider previewed below, both of those give way.
        Assert.Equal(["Clothes/Parachutes/Infantry", Sheet, Suit], Equipped<ClothesInfo, SupportItemInfo, SupportItemInfo>(Suit));
        Assert.Equal([Bare, Wing], Equipped<ClothesInfo, SupportItemInfo, SupportItemInfo>(Wing));
        Assert.True(Slots.IsItemEquipped(Sheet));
    }

    /// <summary>
    /// The lock is remembered only when the list came with server time. Without it the cap still
    /// comes off, but a later check with an empty list finds it unlocked; with it the lock holds
    /// even when the list is empty.
    /// </summary>
    [Fact]
    public void An_item_of_a_past_event_comes_off_and_stays_locked_only_by_a_trusted_date()
    {
        Do("+" + Cap);
        Assert.False(Slots.CheckItemLock(Cap, [], isServerTime: true));
        Assert.True(Slots.CheckItemLock(Cap, [Cap], isServerTime: false));
        Assert.False(Slots.IsItemEquipped(Cap));
        Assert.False(Slots.CheckItemLock(Cap, [], isServerTime: true));
        Slots.CheckItemLock(Cap, [Cap], isServerTime: true);
        Assert.True(Slots.CheckItemLock(Cap, [], isServerTime: false));
    }

    /// <summary>
    /// The desk goes first, since its preferences file lies in the folder being deleted.
    /// </summary>
    public void Dispose()
    {
        desk.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    private void Start()
    {
        desk = new(Path.Combine(folder, "preferences.json"));
        // Each desk has its own manager, so the listener is added anew. Only the last part of the
        // name is kept: "Clothes/Head/Hat/Hat1" becomes "+Hat1", and a name without a slash stays
        // whole.
        desk.Do(() => Slots.AddListener<SlotsEquipmentEvent>(change => told.Add((change.Equip ? "+" : "-") + change.Item.GetName().Split('/')[^1]),
            EventContextType.Global));
    }

    /// <summary>
    /// The folder is kept, so the new desk can know only what the old one left in the preferences
    /// file.
    /// </summary>
    private void Restart()
    {
        desk.World.Quit();
        desk.Dispose();
        Start();
    }

    /// <summary>Puts on or takes off, and answers what was announced.</summary>
    private string Do(string order)
    {
        // Drops earlier events, so the answer covers this order alone; an empty string means that
        // nothing was announced.
        told.Clear();
        desk.Do(() =>
        {
            if (order[0] == '+') Slots.EquipItem(order[1..]);
            else Slots.UnequipItem(order[1..]);
        });
        return string.Join(' ', told);
    }

    /// <summary>
    /// Keeps the order in which the manager lists the items. IInfo as a type argument lets
    /// everything through, and a type may be given twice when fewer than three are needed.
    /// </summary>
    private string[] Equipped<T1, T2, T3>(string preview = "")
    {
        var items = new List<IInfo>();
        Slots.GetAllEquippedItems(items, preview);
        return [.. items.Where(item => item is T1 or T2 or T3).Select(item => item.GetName())];
    }

    /// <summary>
    /// Gives pairs of ability and key index, as in "Kick:0 Rope:1".
    /// </summary>
    private string Abilities()
    {
        var abilities = new Dictionary<AbilityInfo, int>();
        Slots.GetAllEquippedAbilities(abilities);
        return string.Join(' ', abilities.Select(entry => $"{entry.Key}:{entry.Value}"));
    }
}
