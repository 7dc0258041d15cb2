/*
 * Runs the managers of stats, buffs and records in a small test world and compares them with
 * numbers from the authored content. Each test builds its own world, adds the managers it needs to
 * one object and fetches them from the context by their interfaces. Nested components take the
 * place of what lies around them: one supplies upgrades, the other reports a running mission and
 * collects notices. Many expected values belong to the content, so a change there can require a
 * change here.
 */
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Buffs;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Notices;

namespace Halyard.Game.Tests.Content;

public class StatsTests
{
    /// <summary>
    /// A source of upgrades that the test fills by hand. Altering Worn raises nothing by itself;
    /// Change has to be called afterwards to announce it.
    /// </summary>
    [Singleton]
    private sealed class Wardrobe : Component, IStatsSource
    {
        public event Action? StatsChanged;

        public List<StatsUpgrade> Worn { get; } = [];

        /// <summary>
        /// Adds to the list it is given and leaves what is already there.
        /// </summary>
        public void GetStats(List<StatsUpgrade> stats) => stats.AddRange(Worn);

        public void Change() => StatsChanged?.Invoke();
    }

    [Fact]
    public void Stats_follow_what_is_worn_and_say_when_they_change()
    {
        using var test = new TestWorld();
        var context = test.Begin(scene =>
        {
            var holder = scene.AddObject("Services");
            holder.Add<StatsManager>();
            holder.Add<DatabaseManager>();
            holder.Add<Wardrobe>();
        });
        var stats = context.GetBean<IStatsManager>();
        var wardrobe = context.GetBean<Wardrobe>();
        // With nothing worn these are the plain values, from which the rise to 160 below is
        // measured.
        Assert.Equal(80, stats.GetStatValue(StatTypes.MaxHP));
        Assert.Equal(200, stats.GetStatMaxValue(StatTypes.MaxHP));

        int raised = 0;
        // The listener is added after the first reads, so it counts only what follows the change
        // of clothes.
        stats.AddListener<StatsRecalculateEvent>(_ => raised++, EventContextType.Scene);
        // The two upgrades of the same stat add up, 2 + 3 = 5 modifiers, which lift the value from
        // 80 to 160. The unknown stat must not disturb the recalculation, and three upgrades
        // announced together raise one event.
        wardrobe.Worn.AddRange([new(new(StatTypes.MaxHP), 2), new(new(StatTypes.MaxHP), 3), new(new("Stat/Unheard"), 9)]);
        wardrobe.Change();
        Assert.Equal((160, 5, 1), (stats.GetStatValue(StatTypes.MaxHP), stats.GetStatModifiers(StatTypes.MaxHP), raised));
        // An unknown stat is passed over when a source supplies it, but asking for it by name
        // throws.
        var error = Assert.Throws<KeyNotFoundException>(() => stats.GetStatValue("Stat/Unheard"));
        Assert.Equal("No such StatType: Stat/Unheard", error.Message);

        // Reads the stat behind each public constant, so a constant without a record fails the
        // test with the exception.
        foreach (var name in typeof(StatTypes).GetFields()) stats.GetStatValue((string)name.GetRawConstantValue()!);
    }

    /// <summary>A mission runs, and somebody reads its notices.</summary>
    [Singleton]
    private sealed class Surroundings : Component, ILoadSceneManager, INotification
    {
        /// <summary>
        /// Filled by CreateNotification in the order of the calls, which the test of the buffs
        /// compares as a whole.
        /// </summary>
        public List<string> Notices { get; } = [];

        public SituationType Current => SituationType.None;

        public EventController<SceneEvent, SceneEventParameters> Events { get; } = new();

        public bool IsAnyMissionSceneLoaded() => true;

        public bool IsAnyMissionSceneLoaded(out string missionSceneName)
        {
            missionSceneName = GetCurrentMissionName();
            return true;
        }

        public bool IsSceneReady(string sceneName) => true;

        public bool IsMissionSceneLoaded(string sceneName) => true;

        public bool IsLocationSceneLoaded(string sceneName) => true;

        public bool IsAnyLocationSceneLoaded() => true;

        public void LoadScene(string sceneName, LoadMode loadMode, bool activateAfterLoad) { }

        public void UnloadScene(string sceneName) { }

        public string GetCurrentLocationName() => "MainLocation";

        public string GetCurrentMissionName() => "Mission0";

        public void SetBreathParameters(float breath, float maxBreath) { }

        public void RemoveNotification(SituationType situationType) { }

        /// <summary>
        /// Writes the key and the parameters after the first. Trim removes the space left over when
        /// there are none, as in "LostBuffNotification".
        /// </summary>
        public void CreateNotification(SituationType situationType, string localizationKey, object[] parameters, float notificationDurationTime)
            => Notices.Add($"{localizationKey} {string.Join(' ', parameters.Skip(1))}".Trim());
    }

    [Fact]
    public void Buffs_count_until_their_time_is_up()
    {
        using var test = new TestWorld();
        var context = test.Begin(scene =>
        {
            var holder = scene.AddObject("Services");
            holder.Add<DatabaseManager>();
            holder.Add<StatsManager>();
            holder.Add<BuffManager>();
            holder.Add<Surroundings>();
        }, new() { IsTestContext = true });
        var (buffs, stats) = (context.GetBean<IBuffManager>(), context.GetBean<IStatsManager>());
        // An unknown buff is ignored: it throws nothing and leaves no entry among the notices
        // expected at the end.
        buffs.AddBuff("Buff/Unheard", 10, BuffDurationType.Additive);
        buffs.AddBuff("Buff/Sprinter", 1.9f, BuffDurationType.Additive);
        Assert.Equal(3, stats.GetStatModifiers(StatTypes.RunSpeed));
        // Additive time joins what is left, and no time has run since the first call: 1.9 + 1 =
        // 2.9 seconds. The modifiers stay at 3 and do not double, as the check after the first
        // wait shows.
        buffs.AddBuff("Buff/Sprinter", 1, BuffDurationType.Additive);
        Assert.Equal(2.9f, buffs.GetBuffTimeLeft("Buff/Sprinter"), 0.01f);
        // Buffs must run down even while the clock of the world stands still. After 2.4 of the 2.9
        // seconds the buff still counts; one more second makes 3.4, and it is gone.
        test.World.Clock.Scale = 0;
        test.World.Run(2.4);
        Assert.Equal(3, stats.GetStatModifiers(StatTypes.RunSpeed));
        test.World.Run(1);
        Assert.Equal((0, 0), (stats.GetStatModifiers(StatTypes.RunSpeed), buffs.GetBuffTimeLeft("Buff/Sprinter")));
        // One notice each for gaining, prolonging and losing the buff. The numbers agree with 1.9
        // and 2.9 cut to whole seconds.
        Assert.Equal(["GetBuffNotification 1", "UpdateBuffNotification 2", "LostBuffNotification"], context.GetBean<Surroundings>().Notices);
    }

    [Fact]
    public void Records_are_found_by_name_kind_and_shelf()
    {
        using var test = new TestWorld();
        var database = test.Begin(scene => scene.AddObject("Services").Add<DatabaseManager>()).GetBean<IDatabaseManager>();
        var pistol = database.GetInfo<RangeWeaponInfo>("Weapon/Pistol/Pistol9mm");
        // The pistol holds references to its ammunition and stat family, which the database
        // resolves to records without the kind being named.
        Assert.Equal("Ammo/9mm", database.GetInfo(pistol.AmmoType).GetName());
        Assert.Equal(StatTypes.PistolDamage, database.GetInfo(pistol.StatFamily).DamageStat.Name);
        Assert.Contains(pistol, database.GetAllInfoByShopCategory<ShopItemInfo>(ShopCategory.Pistols));
        // A record may be asked for by a base kind and still comes back as its own, more special
        // one.
        Assert.IsType<SkateBoardInfo>(database.GetInfo<ClothesInfo>("Clothes/SkateBoard/Default"));
        // The number of such records in the content; adding or removing one means changing it
        // here.
        Assert.Equal(490, database.GetAllInfoByType<StatSkillInfo>().Count);
        // A record that exists but is of another kind fails with a cast error, while a name that
        // is not found, here one in lower case, fails as a missing key.
        Assert.Throws<InvalidCastException>(() => database.GetInfo<ShopItemInfo>(CurrencyInfo.Money));
        Assert.Throws<KeyNotFoundException>(() => database.GetInfo<CurrencyInfo>("currency/money"));

        // The results are the damage that remains of 100: the vest takes off 25 from bullets, 20
        // from explosions and nothing from fire.
        var vest = database.GetInfo<Resists>("Resists/Person/HeavyVest");
        Assert.Equal((75, 80, 100), (vest.CalculateDamageByResistance(DamageType.Bullet, 100),
            vest.CalculateDamageByResistance(DamageType.Explosion, 100), vest.CalculateDamageByResistance(DamageType.Fire, 100)));
    }
}
