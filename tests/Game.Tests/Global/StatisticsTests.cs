/*
 * Sends events and kills to the statistics manager and checks which tasks and achievements are
 * told of them, and with what numbers. Most tests use a Belongings, whose Told collects these
 * messages as lines of text in the order they came. The last one asks the manager of a whole
 * MenuDesk, because it compares the enum with the rows of GetInfos.
 */
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Statistics;

namespace Halyard.Game.Tests.Global;

public class StatisticsTests
{
    private const string Pistol = "Weapon/Pistol/G71";

    [Fact]
    public void Ways_add_up_to_whole_metres_for_the_tasks_of_the_day()
    {
        using var game = new Belongings();
        // 125 steps of 0.02 make 2.5 metres. The tasks hear of the two whole metres, one at a
        // time, while the half stays in the rate only.
        for (int step = 0; step < 125; step++) game.Statistics.SendSimpleEvent(GameStatisticsType.Walking, 0.02f);
        Assert.Equal(2.5f, game.Statistics.GetRate(GameStatisticsType.Walking), 0.001f);
        Assert.Equal(["Walking 1", "Walking 1"], game.Told.Tasks);
    }

    [Fact]
    public void Each_kind_of_statistic_takes_only_what_suits_it()
    {
        using var game = new Belongings();
        var statistics = game.Statistics;
        // A negative amount, one that is not a number, a kind kept by item without its item, and a
        // plain kind with one: all four are dropped, and nothing is told.
        statistics.SendSimpleEvent(GameStatisticsType.Jumping, -1);
        statistics.SendSimpleEvent(GameStatisticsType.Walking, float.NaN);
        statistics.SendSimpleEvent(GameStatisticsType.FavoriteCar, 1);
        statistics.SendEventWithID(GameStatisticsType.Jumping, "high", 1);
        Assert.Empty(game.Told.Achievements);

        statistics.SendRecordEvent(GameStatisticsType.GetPoliceStars, 3);
        // A record only moves up, so 2 after 3 is not told.
        statistics.SendRecordEvent(GameStatisticsType.GetPoliceStars, 2);
        statistics.SendEventWithID(GameStatisticsType.FavoriteCar, "Vehicle/Car/Taxi", 2);
        // Amounts for one item add up, and the total is told rather than the step: 2, then 2 + 1.5
        // = 3.5.
        statistics.SendEventWithID(GameStatisticsType.FavoriteCar, "Vehicle/Car/Taxi", 1.5f);
        Assert.Equal(["GetPoliceStars 3", "FavoriteCar Vehicle/Car/Taxi 2", "FavoriteCar Vehicle/Car/Taxi 3.5"], game.Told.Achievements);
        Assert.Equal(3.5f, Assert.Single(statistics.GetRates(GameStatisticsType.FavoriteCar)).Value);
    }

    /// <summary>
    /// The form the player has taken, the kill, and the names it counts for. The names are compared
    /// as one string, so their order matters too.
    /// </summary>
    public static TheoryData<string, HitNPCContainer, string> Kills => new()
    {
        { "", Kill() with { WeaponType = WeaponType.Range, WeaponName = Pistol, NPCisCop = true }, "KillPeople KillCops KillPeopleWithGun KillNPCWithGun" },
        { "Archetype/TransformerTank", Kill() with { WeaponName = "Weapon/Melee/Machete" }, "KillPeople KillByTransformerTank KillPeopleWithMeleeWeapon" },
        { "", Kill() with { WeaponName = "Weapon/Melee/Fist", IsPlayerImpactLanding = true }, "KillPeople JumpKillNpcs KillPeopleHandToHand" },
        { "", Kill() with { PlayerVehicleKill = true, WeaponType = WeaponType.Range }, "KillPeople KillPeopleOnVehicle" },
        { "", Kill() with { WeaponType = WeaponType.Grenade }, "KillPeople KillPeopleWithExplosion" },
        { "", Kill() with { DamageType = DamageType.EyeLaser, WeaponName = Pistol }, "KillPeople KillPeopleWithEyeLaser" },
        { "", Kill() with { NPCWasDie = false }, "" },
        { "", Kill() with { IsPlayerKill = false }, "" },
    };

    [Theory]
    [MemberData(nameof(Kills))]
    public void A_kill_counts_for_all_that_it_was(string form, HitNPCContainer fact, string counted)
    {
        using var game = new Belongings();
        // An empty form in the table stands for no form at all.
        game.Slots.Form = form == "" ? null : game.Form(form);
        game.Statistics.ReceiveEvent(fact);
        // Keeps the name of each line and drops the number behind it.
        Assert.Equal(counted, string.Join(' ', game.Told.Achievements.Select(line => line.Split(' ')[0])));
    }

    [Fact]
    public void What_is_counted_by_item_can_be_looked_up()
    {
        using var desk = new MenuDesk();
        var statistics = desk.Get<IGameStatisticsManager>();
        // Fails with the kinds that are kept by item but have no row.
        Assert.Empty(Enum.GetValues<GameStatisticsType>().Where(statistics.IsCollectionStatisticsType).Except(statistics.GetInfos().Select(row => row.Type)));
        Assert.Equal(5, statistics.GetInfos().Count(row => !row.Collection.IsNone));
    }

    /// <summary>
    /// A kill by the player that counts. The rows of the table change only what they are about.
    /// </summary>
    private static HitNPCContainer Kill() => new(1, 2, 0, 100, default, default, IsPlayerKill: true) { NPCWasDie = true };
}
