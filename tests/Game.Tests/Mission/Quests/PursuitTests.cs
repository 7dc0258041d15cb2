/*
 * Plays the quest tasks about cars in a simulated yard: tailing a van, escaping a chaser, hunting
 * a vehicle, racing and riding through points. A test builds a yard with quests, hands Begin a
 * task written as loose JSON, places the hero with Put or lets him drive through a Track, and lets
 * game time pass with Run or Until. Results are read from the list that Ends returns, one entry
 * per finished quest with true for a win, and from the gauge, the messages and the instruction of
 * the current task. Begin comes before the moves it should react to, and the time limits are tuned
 * to the distances.
 */
using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Hud.Job;
using Halyard.Game.Mission.Hud.Notices;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Smart;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Vehicle;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class PursuitTests
{
    /// <summary>
    /// A piece of JSON without braces of its own, so that it fits among other fields. The van
    /// stands on x = 60 and most tests put the hero on the same line, so their distance is the
    /// difference in z: from -25 to -70 are 45 m.
    /// </summary>
    private const string Van = "'vehicleName': 'Vehicle/Car/Van', 'at': [60, 0, -70]";

    /// <summary>
    /// At 45 m he is warned but not beaten. Warnings at about 0, 2.5 and 5 s make three within 7.4
    /// s, just before a fourth would come at 7.5. The step to z = -19.5 makes it 50.5 m and ends
    /// the quest at once.
    /// </summary>
    [Fact]
    public void Whoever_tails_a_van_is_warned_every_two_and_a_half_seconds_and_loses_it_at_fifty_metres()
    {
        using var yard = Yard.WithQuests();
        var (ends, urgent) = (yard.Ends(), yard.UrgentMessages);
        yard.Put(60, 0, -25);
        yard.Begin($"{{ 'task': 'SpyingCarTask', {Van} }}");
        int warnings = 0;
        bool wasShown = false;
        yard.Run(7.4, () =>
        {
            // Only the change from hidden to shown counts, or a message would be counted again on
            // every frame that it stays up.
            bool isShown = urgent.Shown.Count > 0;
            (warnings, wasShown) = (warnings + (isShown && !wasShown ? 1 : 0), isShown);
        });
        Assert.Equal((3, 0), (warnings, ends.Count));
        yard.Put(60, 0, -19.5f);
        Assert.Equal([false], ends);
    }

    /// <summary>
    /// He stops 20 m behind the van. With a limit of 24 m that is far enough to lose it after 12 to
    /// 14.5 s, with 60 m it is not, unless he leaves his car. The range of 25 to 26 in the last row
    /// stands for no loss.
    /// </summary>
    [Theory]
    [InlineData(24, false, 12, 14.5)]
    [InlineData(60, true, 10, 13)]
    [InlineData(60, false, 25, 26)]
    public void Whoever_stands_still_far_behind_or_gets_out_sees_the_seconds_until_the_van_is_lost(int most, bool getsOut, double earliest, double latest)
    {
        using var track = new Track(Yard.WithQuests());
        var yard = track.Yard;
        var ends = yard.Ends();
        yard.Put(60, 0, -95);
        yard.Begin($"{{ 'task': 'SpyingCarTask', 'maxDistance': {most}, {Van} }}");
        track.Drive(Track.Saloon, new(60, 0, -90));
        if (getsOut) yard.Tap("E");
        double began = yard.World.Clock.Now;
        // The condition gives up by itself after 25 s, one second before the limit of Until, so
        // that a quest which is never lost still yields a time to compare.
        Assert.InRange(track.Until(() => ends.Count > 0 || yard.World.Clock.Now > began + 25, 26), earliest, latest);
    }

    /// <summary>
    /// The hero stays 20 m behind while the van has a driver and a far goal. The van has to stand
    /// for 2 to 6 s in all before its lead grows to the default limit of about 50 m, where the
    /// quest ends.
    /// </summary>
    [Fact]
    public void A_van_that_has_waited_in_vain_drives_out_of_his_reach()
    {
        using var track = new Track(Yard.WithQuests());
        var yard = track.Yard;
        var ends = yard.Ends();
        yard.Put(60, 0, -95);
        yard.Begin($"{{ 'task': 'SpyingCarTask', 'speedLimit': 8, {Van}, 'npcNames': ['NPC/DefaultCowardNPC'], 'wayPoints': [[60, 0, 200]] }}");
        track.Drive(Track.Saloon, new(60, 0, -90));
        float distance = 0, waits = 0;
        track.Until(() => ends.Count > 0, 45, () =>
        {
            // Without a van there is nothing to measure, and the last distance is kept for the
            // final assertion.
            if (yard.Quests.Helpers.VehicleHelper.Vehicles.LastOrDefault() is not { } van) return;
            float before = distance;
            distance = Vector3.Distance(van.CurrentPosition, track.Place);
            // Each call that finds the gap grown by less than a millimetre adds one step of 0.02
            // s. The first call never counts, since the distance jumps from 0 to some 20 m.
            if (distance - before < 0.001f) waits += 0.02f;
        });
        Assert.InRange(waits, 2, 6);
        Assert.InRange(distance, 45, 51);
    }

    /// <summary>
    /// From 10 m behind, the van keeps its place to within half a metre for four seconds. One metre
    /// forward by the hero is enough to send it off, and four seconds later it has gone at least 3
    /// m.
    /// </summary>
    [Fact]
    public void A_van_that_he_tails_may_wait_until_he_sets_off()
    {
        using var yard = Yard.WithQuests();
        yard.Put(60, 0, -80);
        yard.Begin($"{{ 'task': 'SpyingCarTask', 'waits': true, 'minDistance': 9, {Van}, 'npcNames': ['NPC/DefaultCowardNPC'], 'wayPoints': [[60, 0, 60]] }}");
        // Close as they stand, nobody is warned yet.
        yard.Run(4, () => Assert.Equal(Palette.Cloth, yard.Find<UICarQuestDistanceView>().HandlerColor));
        Assert.InRange(Place().Z, -70.5f, -69.5f);
        yard.Put(60, 0, -79);
        yard.Run(4);
        Assert.InRange(Place().Z, -67, 0);

        // Single also makes sure that exactly one quest vehicle exists whenever the place is read.
        Vector3 Place() => yard.Quests.Helpers.VehicleHelper.Vehicles.Single().CurrentPosition;
    }

    /// <summary>
    /// The van is spawned by one task and tailed by a later one that names the same vehicle and
    /// place. An unchanged id, with still only one vehicle in the list, proves that it was taken
    /// over and not spawned anew.
    /// </summary>
    [Fact]
    public void A_van_that_stands_there_from_the_start_is_the_one_that_sets_off()
    {
        using var yard = Yard.WithQuests();
        const string manned = $"{Van}, 'npcNames': ['NPC/DefaultCowardNPC']";
        yard.Put(60, 0, -50);
        yard.Begin($"{{ 'task': 'SpawnQuestCarTask', 'vehicleGroup': 'Enemy', 'carBehaviourType': 'QuestCar', {manned} }},"
            + "{ 'task': 'EmptyWaitTask', 'waitTime': 1 }," + $"{{ 'task': 'SpyingCarTask', {manned}, 'wayPoints': [[60, 0, 60]] }}");
        int id = yard.Quests.Helpers.VehicleHelper.Vehicles.Single().Id;
        yard.Run(5);
        var van = yard.Quests.Helpers.VehicleHelper.Vehicles.Single();
        Assert.Equal(id, van.Id);
        // One of the five seconds goes to the waiting task, so about four are left in which the
        // van has to cover at least 5 m.
        Assert.InRange(van.CurrentPosition.Z, -65, 60);
    }

    /// <summary>
    /// Eight metres is less than the 'minDistance' of nine, yet the loss falls between 12.5 and
    /// 13.5 s. With three seconds of being too near, about ten at the start do not count.
    /// </summary>
    [Fact]
    public void Whoever_stays_right_behind_the_van_is_seen_after_three_seconds()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(60, 0, -62);
        yard.Begin($"{{ 'task': 'SpyingCarTask', 'minDistance': 9, {Van} }}");
        // They have set off close to each other.
        yard.Run(12.5);
        Assert.Empty(ends);
        yard.Run(1);
        Assert.Equal([false], ends);
    }

    /// <summary>
    /// The limit for the warning lies between 11 and 13 m here, above the 'minDistance' of 8. Gauge
    /// and message are compared as a pair, so one may not change without the other, and the last
    /// place checks the way back.
    /// </summary>
    [Fact]
    public void The_gauge_turns_red_at_the_distance_at_which_he_is_warned_and_not_before()
    {
        using var yard = Yard.WithQuests();
        var (gauge, urgent) = (yard.Find<UICarQuestDistanceView>(), yard.UrgentMessages);
        yard.Put(60, 0, -55);
        yard.Begin($"{{ 'task': 'SpyingCarTask', 'minDistance': 8, 'maxDistance': 150, {Van} }}");
        // Closeness is not judged right after the start, so this time has to pass before the
        // places below mean anything.
        yard.Run(11);
        foreach (var (z, isClose) in ((float, bool)[])[(-57, false), (-59, true), (-55, false)])
        {
            yard.Put(60, 0, z);
            yard.Run(0.5);
            Assert.Equal((isClose, isClose), (gauge.HandlerColor == Palette.Red, urgent.Shown.Any(message => message.Text == "Too close")));
        }
    }

    /// <summary>
    /// Staying 12 m from the chaser gets him caught between 9.8 and 10.2 s. The second pass starts
    /// the same way but moves off in time, first a little to gain time, then to 41 m, beyond the
    /// 'avoidDistance' of 40.
    /// </summary>
    [Fact]
    public void A_chaser_catches_whoever_stays_near_and_is_shaken_off_by_distance()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        foreach (bool escapes in (bool[])[false, true])
        {
            ends.Clear();
            yard.Put(60, 0, -58);
            yard.Begin($"{{ 'task': 'AvoidingChaseCarTask', {Van}, 'avoidDistance': 40 }}");
            yard.Run(9.8);
            Assert.Empty(ends);
            if (escapes)
            {
                // One second farther off makes up for five near it.
                yard.Put(60, 0, -50);
                // Without this half second he would be caught within 0.4 s, as the other pass
                // shows. The four seconds back at the old place prove that the count has gone
                // down.
                yard.Run(0.5);
                yard.Put(60, 0, -58);
                yard.Run(4);
                Assert.Empty(ends);
                yard.Put(60, 0, -29);
                // He has time to read that they are gone, and they no longer matter.
                yard.Run(2);
                Assert.Equal("Shaken Off!", yard.Quests.CurrentTask!.Instruction);
                // Two metres from the van would be fatal during the chase, but the escape has been
                // decided already.
                yard.Put(60, 0, -68);
                yard.Run(1);
            }
            else yard.Run(0.4);
            Assert.Equal([escapes], ends);
        }
    }

    /// <summary>
    /// Ten cars with drivers are spawned first, 7 m apart from x = 30 to 93 so that they do not
    /// overlap. The van of the quest must get a driver all the same, who is found through the van's
    /// id as his parent.
    /// </summary>
    [Fact]
    public void A_van_keeps_its_own_driver_however_many_cars_were_disturbed_before()
    {
        using var yard = Yard.WithQuests();
        var cars = yard.Find<SmartCarManager>();
        yard.Put(60, 0, -60);
        for (int i = 0; i < 10; i++)
        {
            var place = new Vector3(30 + 7 * i, 0, -30);
            yard.In(() => cars.SpawnSmartCar(new("Vehicle/Car/SedanB"), [new("NPC/DefaultCowardNPC")], place, Quaternion.Identity, -1));
        }
        // People in such cars take somebody's place in the streets.
        Assert.Equal(10, cars.GetNpcCount());
        yard.Begin($"{{ 'task': 'SpyingCarTask', {Van}, 'npcNames': ['NPC/DefaultCowardNPC'] }}");
        yard.Run(0.5);
        Assert.True(cars.IsContainsParentId(Assert.Single(yard.Quests.Helpers.VehicleHelper.Vehicles).Id));
    }

    /// <summary>
    /// Both rows use the same kind of damage and differ only in its amount. The van survives 5
    /// points, which tells of coming too near, and not 99999, which tells of a wreck.
    /// </summary>
    [Theory]
    [InlineData(99999, "Lost/WreckedQuarry")]
    [InlineData(5, "Lost/TooNear")]
    public void Whoever_blows_up_or_hits_the_van_that_he_tails_has_lost_and_is_told_so(float damage, string reason)
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(60, 0, -40);
        yard.Begin($"{{ 'task': 'SpyingCarTask', 'npcNames': ['NPC/StreetGangster1'], {Van} }}");
        yard.Run(0.5);
        int van = yard.Quests.Helpers.VehicleHelper.Vehicles.Single().Id;
        yard.Strike(van, damage, DamageType.Explosion, isHero: true);
        yard.Run(0.2);
        Assert.Equal([false], ends);
        Assert.Equal(reason, yard.Find<IGameNotificationsUIController>().Shown?.LocalText.Key);
    }

    /// <summary>
    /// The only way point is the van's own place, so it has arrived as soon as it starts. The win
    /// follows between 1.5 and 3.5 s after the start, and destroying the van in that gap must not
    /// turn it into a loss.
    /// </summary>
    [Fact]
    public void Whoever_has_followed_the_van_to_its_goal_has_won_whatever_becomes_of_it()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(60, 0, -55);
        yard.Begin($"{{ 'task': 'SpyingCarTask', {Van}, 'wayPoints': [[60, 0, -70]] }}");
        yard.Run(0.5);
        yard.Strike(yard.Quests.Helpers.VehicleHelper.Vehicles.Single().Id, 99999, DamageType.Explosion, isHero: true);
        yard.Run(1);
        Assert.Empty(ends);
        yard.Run(2);
        Assert.Equal([true], ends);
    }

    /// <summary>
    /// At 45 m a moving van would bring up warnings, but this one is at its goal from the start.
    /// The quest stays open for 25 s without a message or a gauge, until the hero comes near and
    /// remains there.
    /// </summary>
    [Fact]
    public void Whoever_is_far_behind_as_the_van_stops_is_no_longer_warned_and_drives_up_to_it_first()
    {
        using var yard = Yard.WithQuests();
        var (ends, urgent) = (yard.Ends(), yard.UrgentMessages);
        yard.Put(60, 0, -25);
        yard.Begin($"{{ 'task': 'SpyingCarTask', {Van}, 'wayPoints': [[60, 0, -70]] }}");
        yard.Run(25, () => Assert.Empty(urgent.Shown));
        Assert.Empty(ends);
        Assert.False(yard.Find<UICarQuestDistanceView>().Object.IsActive);
        // Passing by, or backing off again, is not enough.
        yard.Put(60, 0, -52);
        yard.Run(1);
        // One second at 18 m did not suffice, and these three at 40 m must not be added to it.
        // Only an unbroken stay of three seconds wins below.
        yard.Put(60, 0, -30);
        yard.Run(3);
        Assert.Empty(ends);
        yard.Put(60, 0, -52);
        yard.Run(3);
        Assert.Equal([true], ends);
    }

    /// <summary>
    /// The van drives from z = -70 to -55. Seen from -22 that is 48 m at the start and 33 m at the
    /// goal, from -32 it is 38 m and 23 m, and the closing words depend on which it was.
    /// </summary>
    [Theory]
    [InlineData(-22, "Followed!/Lucky")]
    [InlineData(-32, "Followed!/Far")]
    public void Whoever_had_lost_the_van_as_it_stops_is_told_that_he_was_lucky(float from, string words)
    {
        using var yard = Yard.WithQuests();
        yard.Put(60, 0, from);
        yard.Begin($"{{ 'task': 'SpyingCarTask', {Van}, 'wayPoints': [[60, 0, -55]] }}");
        yard.Run(3);
        var van = yard.Find<VehicleDepot>().Find(yard.Quests.Helpers.VehicleHelper.Vehicles.Single().Id)!;
        // Pushing the van 12 m ahead brings it to its goal of 15 m without waiting for the drive.
        // The depot is asked for it because the push needs the object's own transform.
        yard.In(() => van.Transform.Position += Vector3.UnitZ * 12);
        yard.Run(0.5);
        Assert.Equal(words, yard.Quests.CurrentTask!.Instruction);
    }

    /// <summary>Water that only splashes up to the engine does no harm.</summary>
    [Theory]
    [InlineData(1, false)]
    [InlineData(5, true)]
    public void Whoever_drives_into_deep_water_behind_the_van_is_told_at_once_that_his_car_is_lost(double seconds, bool isLost)
    {
        using var track = new Track(Yard.WithQuests());
        var yard = track.Yard;
        var ends = yard.Ends();
        yard.Put(60, 0, -40);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [60, 0, -45] }, { 'task': 'PutPlayerInCarTask' }, "
            + $"{{ 'task': 'SpyingCarTask', {Van}, 'wayPoints': [[60, 0, 300]] }}");
        // The pond may come only after he sits at the wheel, since the test is about a car that
        // drowns and not a swimmer.
        track.UntilActor<CarPlayerActor>(2);
        // The water reaches from z = -75 to -15 and 4 m up, so a car that sets off at -45 stands
        // in the middle of it.
        var pond = yard.World.Scenes.Active.AddObject("Pond").Add(new WaterBounds { Center = new(60, 2, -45), Size = new(60, 4, 60) });
        track.Do(() => yard.Find<IWaterManager>().AddBounds(pond));
        yard.Run(seconds);
        // Lowering the pond by some 50 m takes the car out of the water, so its time in there is
        // the number of seconds from the row: one is forgiven, five are not.
        track.Do(() => pond.Center = new(0, -50, 0));
        yard.Run(0.5);
        Assert.Equal(isLost ? [false] : [], ends);
        if (isLost) Assert.Equal("Lost/CarDrowned", yard.Find<IGameNotificationsUIController>().Shown?.LocalText.Key);
    }

    /// <summary>
    /// The pond covers z = -50 to -40 with the hero in its middle, 25 m from a van that has stopped
    /// at once. He is given more than 8 s, and by 12 s the quest is lost.
    /// </summary>
    [Fact]
    public void Whoever_is_in_the_water_as_the_van_stops_has_not_followed_it()
    {
        using var track = new Track(Yard.WithQuests());
        var yard = track.Yard;
        var ends = yard.Ends();
        track.Do(() => yard.Find<IWaterManager>().AddBounds(
            yard.World.Scenes.Active.AddObject("Pond").Add(new WaterBounds { Center = new(60, 2, -45), Size = new(20, 4, 10) })));
        yard.Put(60, 0, -45);
        yard.Begin($"{{ 'task': 'SpyingCarTask', {Van}, 'wayPoints': [[60, 0, -70]] }}");
        yard.Run(8);
        Assert.Empty(ends);
        yard.Run(4);
        Assert.Equal([false], ends);
    }

    /// <summary>
    /// Two kinds of hunt end as won with the wreck. The list is not cleared in between, so each
    /// result is added to the earlier ones, up to the false that stealing the third van brings.
    /// </summary>
    [Fact]
    public void A_wreck_ends_the_hunt_for_it_and_a_stolen_one_the_quest()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(60, 0, -40);
        foreach (string hunt in (string[])[$"{{ 'task': 'DestroyMoveCarTask', {Van} }}",
            $"{{ 'task': 'SpawnQuestCarTask', 'vehicleGroup': 'Enemy', 'failQuestIfDestroy': false, {Van} }}, {{ 'task': 'DestroyVehicleTask' }}"])
        {
            yard.Begin(hunt);
            yard.Run(0.5);
            yard.Strike(yard.Quests.Helpers.VehicleHelper.Vehicles.Single().Id, 99999);
            yard.Run(0.2);
        }
        Assert.Equal([true, true], ends);

        yard.Run(6);
        yard.Begin($"{{ 'task': 'DestroyMoveCarTask', {Van} }}");
        // Three metres beside the van he is near enough for the key to take it.
        yard.Put(57, 0, -70);
        yard.Tap("E");
        yard.Run(7);
        Assert.Equal([true, true, false], ends);
    }

    /// <summary>
    /// The car starts 5.2 m behind the van and pushes it with the key held down. The van has to
    /// give up for good within 5 to 20 s, which counts as a win, and the limit of 25 s leaves room
    /// to notice one that never does.
    /// </summary>
    [Fact]
    public void A_van_that_is_only_pushed_along_stops_for_good_after_a_while()
    {
        using var track = new Track(Yard.WithQuests());
        var yard = track.Yard;
        var ends = yard.Ends();
        yard.Put(60, 0, -95);
        yard.Begin("{ 'task': 'DestroyMoveCarTask', 'vehicleName': 'Vehicle/Story/LampVan', 'at': [60, 0, -70] }");
        track.Drive(Track.Saloon, new(60, 0, -75.2f));
        yard.Press("W");
        Assert.InRange(track.Until(() => ends.Count > 0, 25), 5, 20);
        Assert.Equal([true], ends);
    }

    /// <summary>
    /// The reach of a way point decides the rival's fate. He stands on the first point, 20 m from
    /// the finish: a reach of 4 leaves him there, one of 22 covers both points and lets him come in
    /// first. The start lies 22.4 m from the first point, so the hero is not carried along.
    /// </summary>
    [Fact]
    public void A_race_ranks_those_who_have_come_in_and_only_its_winner_goes_on()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        foreach (bool wins in (bool[])[true, false])
        {
            ends.Clear();
            yard.Put(60, 0, -80);
            // The rival stands at the first point, or right at the finish.
            yard.Begin($"{{ 'task': 'RaceTask', 'startPosition': [50, 0, -80], 'wayPoints': [[60, 0, -60], [60, 0, -40]], 'reachPointDistance': {(wins ? 4 : 22)},"
                + "'racers': [{ 'vehicleName': 'Vehicle/Car/SedanB', 'at': [60, 0, -60], 'driverName': 'Zinnia Pell' }] }");
            // Second of two, in the first lap of one.
            Assert.Equal([2, 2, 1, 1], yard.Quests.CurrentTask!.GetTaskProgress());
            yard.Run(3.5);
            // After 3.5 s the stopwatch has not counted one full second, so it starts later than
            // the task.
            Assert.Equal("0:00", yard.Quests.CurrentTask!.GetTaskStopwatchTimer());
            Assert.Equal(!wins, IsLost());
            // Both points have to be passed in their order. This place is 3.5 m from the first
            // one, inside even the smaller reach.
            yard.Put(56.5f, 0, -60);
            yard.Put(60, 0, -40);
            // The result holds the game until Enter is pressed, and by then the warning of being
            // too late has gone, even for the loser.
            Assert.Equal((true, false), (yard.IsPaused, IsLost()));
            yard.Tap("Enter");
            yard.Run(0.3);
            Assert.Equal([wins], ends);
            Assert.True(!yard.IsPaused && yard.ShowsHud && yard.Quests.CurrentTask is not RaceTask);
        }

        bool IsLost() => yard.Quests.CurrentTask!.Instruction == "Race/TooLate";
    }

    /// <summary>
    /// Six strikes of a third each add up to twice the car's health, yet a fifth of it remains. The
    /// type check before them matters, since that lower limit is tested for a race that is still
    /// on.
    /// </summary>
    [Fact]
    public void In_a_race_his_car_smokes_but_never_burns_since_he_may_not_get_out()
    {
        using var track = new Track(Yard.WithQuests());
        track.Yard.Begin("{ 'task': 'RaceTask', 'startPosition': [50, 0, -80], 'wayPoints': [[60, 0, 60]], 'racers': [] }");
        track.Drive(Track.Saloon, new(60, 0, -60));
        Assert.IsType<RaceTask>(track.Yard.Quests.CurrentTask);
        for (int i = 0; i < 6; i++) track.Yard.Strike(track.Status.VehicleID, track.Status.MaxHealth / 3, DamageType.Simple);
        Assert.Equal((0.2f, "Damaged/Vehicle/MediumSmoke"), (track.Status.CurrentHealth / track.Status.MaxHealth, track.Vehicle.DamageEffect));
    }

    /// <summary>
    /// He leaves the lent car and then visits both points on foot. The same task object has to be
    /// current afterwards and ask him to return, so neither point has counted.
    /// </summary>
    [Fact]
    public void A_ride_counts_only_in_the_vehicle_that_the_quest_has_lent()
    {
        using var yard = Yard.WithQuests();
        yard.Put(60, 0, -80);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [60, 0, -76] }, { 'task': 'PutPlayerInCarTask' },"
            + "{ 'task': 'RideWaypointsTask', 'needCountdown': false, 'wayPoints': [[60, 0, -40], [60, 0, 60]] }");
        yard.Run(2);
        var ride = Assert.IsType<RideWaypointsTask>(yard.Quests.CurrentTask);
        yard.Hold("E", 0.1);
        yard.Run(4);
        yard.Put(60, 0, -40);
        yard.Run(0.5);
        yard.Put(60, 0, 60);
        yard.Run(0.5);
        Assert.Equal((ride, "Race/Return"), (yard.Quests.CurrentTask, ride.Instruction));
    }

    /// <summary>
    /// A wall 20 m beyond the first point stops the car, and pushing on against it brings the car
    /// back within four seconds. The heading near zero shows that it faces the next point again.
    /// </summary>
    [Fact]
    public void Whoever_is_stuck_in_a_race_finds_himself_on_the_road_at_the_last_point()
    {
        using var track = new Track(Yard.WithQuests());
        var yard = track.Yard;
        yard.Begin("{ 'task': 'RideWaypointsTask', 'needCountdown': false, 'wayPoints': [[60, 0, -60], [60, 0, 60]] }");
        track.Drive(Track.Saloon, new(60, 0, -60));
        // The block spans x = 54 to 66 with its near side at z = -40.5. The car's middle therefore
        // comes to rest between -46 and -42.
        yard.Build(new(60, 1, -40), new(12, 2, 1));
        yard.Hold("W", 3);
        Assert.InRange(track.Place.Z, -46, -42);
        yard.Press("W");
        track.Until(() => Vector3.Distance(track.Place, new(60, 0, -60)) < 2, 4);
        Assert.InRange(track.Heading, -10, 10);
    }
}
