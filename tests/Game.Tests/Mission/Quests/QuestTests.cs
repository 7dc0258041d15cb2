/*
 * Plays small quests in a simulated city and checks how their tasks follow on, when they end and
 * what they pay. Each test builds its own yard and, where it plays, starts a quest by a cheat or
 * from task text given to Begin. It then mostly moves the hero with Put, lets time pass with Run,
 * and looks at the current task, its progress or the score. The list from Ends gathers one bool
 * for each quest that ends, true for completed, across all quests begun in that yard. Many checks
 * stand just before and just after a limit, so a changed duration in one step shifts those that
 * follow.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Tests.Mission.Hero;
using static Halyard.Game.Tests.Mission.Quests.QuestYard;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>How quests go on from task to task, and what they pay.</summary>
public sealed class QuestTests
{
    /// <summary>
    /// Reads the fields of the task classes instead of starting quests, so a missing service shows
    /// even for a kind of task that no quest uses.
    /// </summary>
    [Fact]
    public void Every_kind_of_task_finds_its_services_also_those_of_no_quest_yet()
    {
        using var yard = Yard.WithQuests();
        var context = (BaseBindoraContext)yard.Find<BindoraContext>();
        var wanted = TaskKinds.All.SelectMany(kind => BeanClass.Of(kind).Fields).Where(field => !field.WantsAll);
        Assert.DoesNotContain(wanted, field => context.FindSingleton(field.BeanType) == null);
    }

    [Fact]
    public void Fifteen_seconds_on_end_outside_the_zone_fail_and_the_retry_begins_afresh()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Cheat("quest start Yard/Zone");
        Stay(51, 10);
        Stay(49, 1);
        // Ten seconds outside and these 14.8 would be far over fifteen if they were added up. That
        // nothing has ended shows that the second spent inside set the count back to zero.
        Stay(51, 14.8);
        Assert.Empty(ends);
        yard.Run(0.4);
        Assert.Equal([false], ends);

        yard.Begin("{ 'task': 'SetQuestZoneTask', 'at': [0, 0, 0], 'zoneRadius': 50 }," + Wait);
        // Fourteen seconds bring no second end, so the seconds counted in the lost quest are not
        // carried over into this one.
        yard.Run(14);
        Assert.Single(ends);

        // One on a roof forgives whoever falls off it.
        yard.In(yard.Quests.FailCurrentQuest);
        yard.Begin("{ 'task': 'SetQuestZoneTask', 'at': [0, 9, 0], 'zoneRadius': 50, 'zoneTimeOut': 2, 'zoneDepth': 5, 'bringsBack': true }," + Wait);
        // At x = 20 he is well within the radius of 50, but the ground lies 9 below the zone's
        // point and its depth is only 5, so height alone puts him outside. After 1.9 seconds he is
        // still there; 0.3 more pass the time-out of 2 and bring him back with the quest still
        // running.
        Stay(20, 1.9);
        Assert.True(yard.Place.X > 19);
        yard.Run(0.3);
        Assert.True(yard.Place.X < 1 && yard.Quests.CurrentQuest != null);

        void Stay(float x, double seconds)
        {
            yard.Put(x, 0, -2);
            // The half second taken off allows for the time that Put itself uses. So 14.8 and the
            // 0.4 run after it come to 15.2, just past the limit.
            yard.Run(seconds - 0.5);
        }
    }

    [Fact]
    public void Tasks_step_back_jump_branch_and_count()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        // Driving fails on foot: as the first task it fails the quest, later it repeats the task before.
        yard.Begin("{ 'task': 'DriveToPointTask', 'at': [0, 0, 30] }");
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 0.2 }, { 'task': 'DriveToPointTask', 'at': [0, 0, 30] }");
        yard.Run(1);
        Assert.IsType<EmptyWaitTask>(yard.Quests.CurrentTask);
        yard.In(yard.Quests.GetActionReceiver().PlayerWasArrested);
        // The first false comes from the lone drive and the second from the arrest. Stepping back
        // from the drive to the wait ends nothing.
        Assert.Equal([false, false], ends);

        (string Tasks, double Seconds, bool IsCompleted)[] cases =
        [
            ("", 0, true),
            ("{ 'task': 'StopQuestTimerTask', 'nextTask': 'End' }," + Wait, 0, true),
            ("{ 'task': 'EmptyWaitTask', 'isActive': false }", 0, true),
            ("{ 'task': 'CheckIfItemBoughtTask', 'itemName': 'Clothes/Body/Skin5', 'taskIfTrueCondition': 'End', 'taskIfFalseCondition': 'Last' }," + Wait
                + ", { 'name': 'Last', 'task': 'WaitCountdownTask', 'waitTime': 1 }", 1, true),
            ("{ 'task': 'StartQuestTimerTask', 'questTimeLimit': 1 }, { 'task': 'AddQuestTimeTask', 'duration': 0.5 }," + Wait, 1.5, false),
            ("{ 'task': 'CustomScenarioCheckAbilityTask', 'abilityName': 'Clothes/Body/Skin5' }", 0, false),
        ];
        foreach (var (tasks, seconds, isCompleted) in cases)
        {
            // The list goes on growing from case to case, so it must be emptied before the next
            // quest can be judged by it.
            ends.Clear();
            yard.Begin(tasks);
            yard.Run(seconds - 0.1);
            // A case of 0 seconds must have ended by now, the others must not. A timer of 1 with
            // 0.5 added, for example, is still running at 1.4 and has failed the quest by 1.6.
            Assert.Equal(seconds > 0, ends.Count == 0);
            yard.Run(0.2);
            Assert.Equal([isCompleted], ends);
            Assert.False(yard.Find<IGameConditionManager>().IsQuestActive());
        }
    }

    [Fact]
    public void The_flag_leads_by_a_gate_and_sends_nobody_back_who_took_another_way()
    {
        using var yard = Yard.WithQuests();
        yard.Put(60, 0, -80);
        // The last place on the way stands on a rise that he has no need to climb.
        yard.Begin("{ 'task': 'MoveToTask', 'at': [60, 0, 0], 'by': [[60, 0, -60], [60, 0, -40], [60, 5, -20]] }");
        Assert.Equal(-60, Flag());
        // He passes the first place 15 metres to its side without touching it, and the flag still
        // moves on to the second.
        yard.Put(45, 0, -45);
        Assert.Equal(-40, Flag());
        // Just past the place at -40, the flag skips the raised one at -20 as well, though he is
        // still 18 metres short of it.
        yard.Put(60, 0, -38);
        Assert.Equal(0, Flag());

        float Flag()
        {
            // The mark is read only after a short run, so that it can follow his new place. Z is
            // enough to tell the places apart, for they share x = 60.
            yard.Run(0.1);
            return yard.Find<TargetMarkManager>().Find("mark")!.Value.Z;
        }
    }

    [Theory]
    [InlineData("", false)]
    [InlineData("'orBelow': true,", true)]
    public void Whoever_falls_past_a_point_is_there_only_where_its_file_says_so(string words, bool isThere)
    {
        using var yard = Yard.WithQuests();
        // Six high around y = 0, the block has its top at 3, and he starts just above it.
        yard.Build(new(60, 0, -80), new(10, 6, 10));
        yard.Put(60, 3.05f, -80);
        yard.Begin("{ 'task': 'MoveToTask', " + words + " 'at': [60, 3, -72] }, { 'task': 'EmptyWaitTask', 'waitTime': 60 }");
        yard.Run(0.3);
        Assert.IsType<MoveToTask>(yard.Quests.CurrentTask);
        // Down on the ground he is about 3 below the point and nearly 13 metres from it on the
        // flat (10 by 8), so only 'orBelow' can let this count.
        yard.Put(70, 0.05f, -80);
        yard.Run(0.3);
        Assert.Equal(isThere, yard.Quests.CurrentTask is EmptyWaitTask);
    }

    [Fact]
    public void A_drive_ends_where_the_hero_parks_and_rings_score()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        // The wait must come first: a drive fails on foot and steps back to the task before it, or
        // fails the quest if there is none. So the two take turns until he sits at the wheel.
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 0.2 }, { 'task': 'DriveToPointTask', 'at': [70, 0, -30], 'hardStop': true },"
            + "{ 'task': 'GetOutToPointTask', 'at': [70, 0, -33] }");
        yard.Run(1);
        yard.Tap("E");
        yard.Run(6);
        yard.Press("W");
        // Goes frame by frame so that W is let go as soon as the drive counts, and gives up after
        // 600 frames rather than hang.
        for (int i = 0; i < 600 && yard.Quests.CurrentTask is not GetOutToPointTask; i++) yard.Frame();
        yard.Press("W", false);
        yard.Run(1);
        yard.Tap("E");
        yard.Run(4);
        Assert.Equal([true], ends);

        // He drops from 12 straight through the ring at 6, while the other hangs 20 metres aside.
        // One ring at 7 reaches the first star but not the second at 14.
        yard.Begin("{ 'task': 'TeleportPlayerToPositionTask', 'at': [60, 12, -80] },"
            + "{ 'task': 'PickingPointsOnParachute', 'itemsPositions': [[60, 6, -80], [80, 6, -80]], 'scoreForItem': 7, 'finishPoint': [0, 1, 0] }",
            "'stars': [{ 'score': 7 }, { 'score': 14 }],");
        yard.Run(3);
        Assert.Equal((1, 7), (yard.Find<IGameStarsUIController>().ActivateStars, yard.Find<IGameStarsUIController>().Score));
    }

    [Theory, InlineData("", false), InlineData(", 'whenParked': 'Step out of the car'", true)]
    public void Whoever_has_left_his_car_too_early_may_walk_the_rest_where_the_car_itself_is_not_wanted(string more, bool mayWalk)
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        // The cases differ only in 'whenParked'. With it, reaching the point on foot completes the
        // quest; without it, the task neither completes nor fails and goes on waiting.
        yard.Begin("{ 'task': 'GetOutToPointTask', 'at': [70, 0, -33]" + more + " }");
        yard.Run(0.5);
        yard.Put(70, 0, -33);
        yard.Run(0.5);
        Assert.Equal(mayWalk ? [true] : [], ends);
    }

    [Fact]
    public void Tasks_that_go_round_in_a_circle_fail_their_quest_with_one_report()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        // The first task is done at once and the second fails at once on foot and steps back, so
        // no time passes between them. A wait in the circle, even a short one, would let play go
        // on.
        yard.Begin("{ 'task': 'StopQuestTimerTask' }, { 'task': 'DriveToPointTask', 'at': [0, 0, 30] }");
        yard.Run(0.2);
        yard.ExpectError("Play went on");
        Assert.Equal([false], ends);
    }

    [Fact]
    public void Stars_pay_in_full_once_and_before_they_are_shown()
    {
        using var yard = Yard.WithQuests();
        // Both rounds share one yard, so their order matters: two stars pay 150 when first won and
        // 15 when won again.
        foreach (int pay in (int[])[150, 15])
        {
            int before = yard.Money;
            yard.Cheat("quest start Yard/Zone");
            yard.Run(2);
            yard.Put(14, 0, -2);
            // The money is compared before Enter opens the reward view, and again after it is
            // closed, so a payment that came late or twice would show.
            Assert.Equal((2, before + pay), (yard.Find<IGameStarsUIController>().ActivateStars, yard.Money));
            yard.Tap("Enter");
            Assert.True(yard.Find<IGameRewardView>().IsActive());
            yard.Tap("Escape");
            Assert.Equal((false, before + pay), (yard.IsPaused, yard.Money));
        }
    }

    [Fact]
    public void The_Porter_carries_a_bin_into_its_box_and_what_is_carried_off_in_the_next_stage_comes_back()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("quest start Yard/Porter");
        yard.Run(0.5);
        yard.Act("aim Prop/Bin");
        yard.Press("MouseLeft");
        yard.Run(1.5);
        yard.Look(56, 8, 1);
        yard.Run(1);
        yard.Press("MouseLeft", false);
        // The next stage comes a second after the bin has reached its box.
        yard.Run(1.5);
        // One of three: the bin brought in the first stage still counts after the next has begun.
        Assert.Equal([1, 3], yard.Quests.CurrentTask!.GetTaskProgress());

        var vehicles = yard.Quests.Helpers.VehicleHelper;
        int van = vehicles.Vehicles.Single().Id;
        yard.In(() => yard.Find<IUniversalDialer>().Dial<IVehicleManager>(van).ForcedRemoveObjectByID(van));
        yard.Run(0.2);
        // Single demands that the lost van has left the list, and the different id that a new one
        // has been brought in its place.
        Assert.True(vehicles.Vehicles.Single() is { IsGone: false } other && other.Id != van);
    }

    /// <summary>A van over a box on the ground falls in from above; one below a box in the air is thrown in from below.</summary>
    [Theory, InlineData("ReachSpaceFromTop", true, true), InlineData("ReachSpaceFromBottom", true, false),
     InlineData("ReachSpaceFromTop", false, false), InlineData("ReachSpaceFromBottom", false, true)]
    public void A_box_may_want_its_thing_from_one_side(string side, bool falls, bool counts)
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'GravigunTask', 'stages': [{ 'items': [{ 'vehicleName': 'Vehicle/GravigunQuest/Van', 'at': [60, "
            + (falls ? 9 : 0) + ", -60], 'targetType': '" + side + "', 'target': { 'at': [60, "
            + (falls ? 0 : 4) + ", -60], 'size': [8, 5, 8] } }] }] }, " + QuestYard.Wait);
        yard.Run(0.1);
        int van = yard.Quests.Helpers.VehicleHelper.Vehicles.Single().Id;
        // The van must exist before it can be grabbed, hence the short run above. The upward 11
        // carries it from the ground into the box from below.
        if (!falls) yard.In(() => yard.Find<IUniversalDialer>().Dial<ITelekinesisReactable>(van).Grab(van, new(0, 11, 0)));
        yard.Run(0.9);
        Assert.Equal([counts ? 1 : 0, 1], yard.Quests.CurrentTask!.GetTaskProgress());
    }

    [Fact]
    public void What_counts_in_the_air_stands_where_it_belongs_from_then_on()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'GravigunTask', 'stages': [{ 'items': [{ 'vehicleName': 'Vehicle/GravigunQuest/Van', 'at': [60, 6, -60], 'targetType': 'ReachSpace', "
            + "'target': { 'at': [60, 0, -60], 'size': [8, 9, 8] }, 'stays': { 'prefab': 'vehicles/van', 'at': [70, 0, -60] } }] }] }, " + QuestYard.Wait);
        Assert.False(Stands());
        yard.Run(0.3);
        // After 0.3 seconds the van has fallen only about half a metre from its height of 6, so it
        // counts without having landed.
        Assert.Equal([1, 1], yard.Quests.CurrentTask!.GetTaskProgress());
        yard.Run(2);
        Assert.True(Stands() && yard.Quests.Helpers.VehicleHelper.Vehicles.All(van => van.IsGone));

        // The ray starts at 9 and ends at 1, above the ground, so it finds only something that
        // stands there.
        bool Stands() => yard.World.Physics.Ray(new(70, 9, -60), -Vector3.UnitY, 8, LayerMask.Everything).Found;
    }

    [Theory, InlineData("PullToPlayer"), InlineData("ToBeDestroy")]
    public void A_thing_counts_once_it_is_pulled_up_or_broken_and_a_frail_one_breaks_sooner(string kind)
    {
        using var yard = Yard.WithQuests();
        yard.Put(60, 0, -80);
        yard.Begin("{ 'task': 'GravigunTask', 'stages': [{ 'items': [{ 'vehicleName': 'Vehicle/GravigunQuest/Van', 'health': 0.2, 'at': [60, 0, -60], 'targetType': '"
            + kind + "' }, { 'propName': 'Prop/Bin', 'at': [66, 0, -80], 'targetType': 'ForGrab' }] }] }, " + QuestYard.Wait);
        yard.Run(0.3);
        // Two things are listed but only one is wanted: the bin, being 'ForGrab', does not enter
        // the count.
        Assert.Equal([0, 1], yard.Quests.CurrentTask!.GetTaskProgress());
        // Coming near does for pulling: he goes from 20 metres to 7 from the van, which itself
        // stays where it is. In the other case one blow of 100 is enough for a van with 'health'
        // 0.2.
        if (kind == "PullToPlayer") yard.Put(60, 0, -67);
        else yard.Strike(yard.Quests.Helpers.VehicleHelper.Vehicles.Single().Id, 100);
        yard.Run(0.3);
        Assert.Equal([1, 1], yard.Quests.CurrentTask!.GetTaskProgress());
    }

    [Fact]
    public void A_ride_gives_seconds_at_each_checkpoint_and_what_is_left_scores()
    {
        using var yard = Yard.WithQuests();
        var timer = yard.Quests.Helpers.TimerHelper;
        foreach (int pay in (int[])[100, 10])
        {
            int before = yard.Money;
            yard.Put(60, 0, -80);
            yard.Begin("{ 'task': 'RideWaypointsTask', 'wayPoints': [[60, 0, -70], [60, 0, -60]] }",
                "'stars': [{ 'score': 12, 'first': { 'items': { 'Currency/Money': 100 } }, 'again': { 'items': { 'Currency/Money': 10 } } }, { 'score': 13 }],");
            yard.Run(2.9);
            Assert.False(timer.IsTimerActive());
            yard.Run(9.2);
            Assert.True(timer.GetQuestTimer(out float left) && left is > 10.7f and < 11);
            yard.Put(60, 0, -70);
            // About 10.9 seconds were left; Put uses half a second and the checkpoint gives 5,
            // which makes 15.4. Another 8.4 spent and 5 gained leave 12 at the end, enough for the
            // star at 12 but not for the one at 13.
            Assert.True(timer.GetQuestTimer(out left) && left is > 15.2f and < 15.6f);
            yard.Run(7.9);
            yard.Put(60, 0, -60);
            Assert.Equal((12, 1, before + pay), (yard.Find<IGameStarsUIController>().Score, yard.Find<IGameStarsUIController>().ActivateStars, yard.Money));
            // The reward has to be opened and closed before the next round can play the same ride
            // again for the smaller pay.
            yard.Tap("Enter");
            yard.Tap("Escape");
        }
    }
}
