using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Interface.News;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Storage;
using Halyard.Game.Global.Tutorial;
using Halyard.Game.Mission.Activity.Places;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Quest.Dialogs;
using Halyard.Game.Mission.Quest.Films;
using Halyard.Game.Mission.Quest.Markers;
using Halyard.Game.Mission.Quest.People;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class QuestTests
{
    private const string Wait = "{ 'task': 'EmptyWaitTask', 'waitTime': 99 }";

    [Fact]
    public void A_quest_is_offered_within_two_metres_and_paid_once_though_the_player_quits_at_the_reward()
    {
        var save = Directory.CreateTempSubdirectory("halyard-quests-");
        int before;
        using (var yard = Yard.WithQuests(save.FullName))
        {
            var offers = yard.Find<IActivityOfferPanel>();
            before = yard.Money;
            yard.Put(-1.9f, 0, 3);
            Assert.Null(offers.Shown);
            yard.Put(-2.001f, 0, 3);
            Assert.NotNull(offers.Shown);
            yard.Tap("E");
            Assert.True(yard.IsPaused && !yard.ShowsHud);

            var sitter = yard.Find<IQuestPortraitSetter>().Sitter!;
            var speaker = yard.Find<IQuestActors>().FindFigure("Pim in the yard", 10)!;
            Assert.Same(speaker.Animator.Renderer!.Model, sitter.Animator.Renderer!.Model);
            yard.Run(1);
            Assert.True(sitter.Life.IsTalking && speaker.Life.IsTalking);
            Assert.True(Vectors.Angle(speaker.Transform.Forward, yard.Place - speaker.Transform.Position) < 3);
            Assert.True(yard.Eye.IsInView(speaker.Face) && Vector3.Distance(yard.Eye.Transform.Position, speaker.Face) < 2);
            yard.Tap("Escape");
            Assert.True(!yard.IsPaused && yard.ShowsHud);
            yard.Put(6.5f, 0, 3);
            yard.Tap("Escape");
            Assert.True(yard.Find<IGameRewardView>().IsActive());
        }
        using (var yard = Yard.WithQuests(save.FullName))
        {
            Assert.Equal(before + 800, yard.Money);
            Assert.Equal(-1, yard.Quests.GetQuestMapMarkId("Yard/Errand"));
            yard.In(() => yard.Quests.StartQuest("Yard/Errand"));
            Assert.Null(yard.Quests.CurrentQuest);
        }
        save.Delete(recursive: true);
    }

    [Fact]
    public void Fifteen_seconds_on_end_outside_the_zone_fail_and_the_retry_begins_afresh()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Cheat("quest start Yard/Zone");
        Stay(51, 10);
        Stay(49, 1);
        Stay(51, 14.8);
        Assert.Empty(ends);
        yard.Run(0.4);
        Assert.Equal([false], ends);

        yard.Begin("{ 'task': 'SetQuestZoneTask', 'at': [0, 0, 0], 'zoneRadius': 50 }," + Wait);
        yard.Run(14);
        Assert.Single(ends);

        void Stay(float x, double seconds)
        {
            yard.Put(x, 0, -2);
            yard.Run(seconds - 0.5);
        }
    }

    [Fact]
    public void A_film_that_pauses_has_the_heros_double_and_giving_up_in_it_brings_all_back()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give Clothes/Body/Skin5");
        yard.Run(0.2);
        var (own, camera, screen) = (yard.Body.Renderer!, yard.Eye, yard.Find<ICutsceneUIController>());
        yard.Cheat("quest start Yard/Film");
        yard.Run(1.9);
        Assert.True(yard.IsPaused && !yard.ShowsHud && !screen.OffersSkip && !camera.IsRunning && !own.IsRunning);
        Assert.Same(own.Model, yard.Quests.Object.FindNamed("Hero in a film")!.Get<ModelRenderer>().Model);
        yard.Run(0.2);
        Assert.True(screen.OffersSkip);

        yard.Tap("Escape");
        yard.Run(20);
        Assert.NotNull(yard.Find<IFilmManager>().Current);
        Click("AbortQuest");
        Click("Give up");
        yard.Run(1.5);
        Assert.True(yard.IsPaused && yard.Find<IBlackScreenView>().IsActive());
        yard.Run(0.6);
        Assert.True(!yard.IsPaused && yard.ShowsHud && own.IsRunning && yard.Quests.CurrentQuest == null);
        Assert.Equal([camera], yard.World.Picture.Eyes);
        yard.Hold("W", 1);
        Assert.True(yard.Speed > 2);

        void Click(string name)
        {
            yard.In(((PushButton)yard.World.Interface.Find(name)!).Push);
            yard.Run(0.1);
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
            ends.Clear();
            yard.Begin(tasks);
            yard.Run(seconds - 0.1);
            Assert.Equal(seconds > 0, ends.Count == 0);
            yard.Run(0.2);
            Assert.Equal([isCompleted], ends);
            Assert.False(yard.Find<IGameConditionManager>().IsQuestActive());
        }
    }

    [Fact]
    public void A_drive_ends_where_the_hero_parks_and_rings_score()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 0.2 }, { 'task': 'DriveToPointTask', 'at': [70, 0, -30], 'hardStop': true },"
            + "{ 'task': 'GetOutToPointTask', 'at': [70, 0, -33] }");
        yard.Run(1);
        yard.Tap("E");
        yard.Run(6);
        yard.Press("W");
        for (int i = 0; i < 600 && yard.Quests.CurrentTask is not GetOutToPointTask; i++) yard.Frame();
        yard.Press("W", false);
        yard.Run(1);
        yard.Tap("E");
        yard.Run(4);
        Assert.Equal([true], ends);

        yard.Begin("{ 'task': 'TeleportPlayerToPositionTask', 'at': [60, 12, -80] },"
            + "{ 'task': 'PickingPointsOnParachute', 'itemsPositions': [[60, 6, -80], [80, 6, -80]], 'scoreForItem': 7, 'finishPoint': [0, 1, 0] }",
            "'stars': [{ 'score': 7 }, { 'score': 14 }],");
        yard.Run(3);
        Assert.Equal((1, 7), (yard.Find<IGameStarsUIController>().ActivateStars, yard.Find<IGameStarsUIController>().Score));
    }

    [Fact]
    public void A_scratch_too_many_loses_a_quest_that_wants_its_car_whole()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -55] }, { 'task': 'PutPlayerInCarTask' },"
            + "{ 'task': 'DriveToPointTask', 'at': [70, 0, 60], 'percentHPCarFail': 80, 'failIfDamaged': true }");
        yard.Run(1);
        Scratch(10);
        Assert.Empty(ends);
        Scratch(15);
        Assert.Equal([false], ends);

        void Scratch(float percent)
        {
            int car = yard.Quests.Helpers.VehicleHelper.Vehicles[0].Id;
            float health = yard.Find<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/SedanB").DefaultHealth;
            yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(car)
                .Hit(new() { OwnerId = car, OtherId = -1, Damage = health * percent / 100, DamageType = DamageType.Simple }));
            yard.Run(0.1);
        }
    }

    [Fact]
    public void A_lent_car_that_is_lost_on_the_way_waits_again_where_it_began_whatever_task_came_before()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'failQuestIfDestroy': false, 'at': [70, 0, -50] },"
            + "{ 'task': 'EmptyWaitTask', 'waitTime': 0.1 }, { 'task': 'GetIntoSpawnedCarTask' }");
        var cars = yard.Quests.Helpers.VehicleHelper.Vehicles;
        for (int lost = 0; lost < 2; lost++)
        {
            yard.Run(0.5);
            int car = cars[^1].Id;
            yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(car).Hit(new() { OwnerId = car, OtherId = -1, Damage = 99999, DamageType = DamageType.Explosion }));
            yard.Run(1);
            Assert.IsType<GetIntoSpawnedCarTask>(yard.Quests.CurrentTask);
            Assert.True(Assert.Single(cars, other => !other.IsGone).CurrentPosition.Z < -45);
        }
        Assert.Empty(ends);
    }

    [Fact]
    public void A_talk_at_the_wheel_leaves_the_view_behind_the_car()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn Vehicle/Car/SedanB 3");
        yard.Begin("{ 'task': 'EmptyWaitTask', 'waitTime': 8 }, { 'task': 'ShowDialogTask', 'lines': [{ 'who': 'Hero', 'says': 'Date/3/2' }] }");
        yard.Run(1);
        yard.Tap("E");
        yard.Run(6);
        Assert.True(yard.Find<IPlayerManager>().IsPlayerCarDrive());
        var before = yard.Eye.Transform.Position;
        yard.Run(1.5);
        Assert.True(yard.IsPaused);
        Assert.Equal(0, Vector3.Distance(before, yard.Eye.Transform.Position), 0.5f);
    }

    [Theory]
    [InlineData("'ShowDialogTask', 'lines': [{ 'who': 'Hero', 'says': 'Date/3/2' }]")]
    [InlineData("'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [70, 0, -62]")]
    public void A_passer_by_before_the_camera_of_a_talk_or_on_the_stage_of_a_film_is_not_seen_until_it_is_over(string task)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Cheat("spawn NPC/SimpleWoman1 1.3");
        yard.Run(0.1);
        var woman = yard.Find<INPCManager>().FindPerson(yard.Find<IDatabaseManager>().GetInfo<NPCInfo>("NPC/SimpleWoman1"))!.Object;
        yard.Begin($"{{ 'task': {task} }}, {Wait}");
        yard.Run(2.2);
        Assert.DoesNotContain(woman.AllBelow<Renderer>(), part => part.IsEnabled);
        yard.Tap("Enter");
        Assert.Contains(woman.AllBelow<Renderer>(), part => part.IsEnabled);
    }

    [Theory]
    [InlineData("", true)]
    [InlineData("'npcNames': ['NPC/MrSallow'],", false)]
    public void Who_loses_keeps_his_lent_car_unless_somebody_of_the_quest_sits_in_it(string passenger, bool keeps)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin($"{{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', {passenger} 'at': [70, 0, -55] }}, {{ 'task': 'PutPlayerInCarTask' }}, {{ 'task': 'EmptyWaitTask', 'waitTime': 9 }}");
        yard.Run(2);
        yard.In(yard.Quests.FailCurrentQuest);
        yard.Run(1);
        Assert.Equal((keeps, keeps ? 1 : 0),
            (yard.Find<IPlayerManager>().IsPlayerCarDrive(), yard.World.Scenes.AllComponents<CarPresenter>().Count(car => car.IsRunning)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_passenger_has_to_arrive_alive(bool isThrownOut)
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'npcNames': ['NPC/MrSallow'], 'at': [70, 0, -55] }, { 'task': 'GetIntoSpawnedCarTask' }");
        yard.Run(1);
        var car = yard.Quests.Helpers.VehicleHelper.Vehicles[0];
        var body = yard.Find<VehicleDepot>().Find(car.Id)!;
        int victim = isThrownOut ? car.Crew[0] : car.Id;
        if (isThrownOut) yard.In(body.Crew!.ThrowOut);
        var head = body.Presenter.Seats[(int)SitPosition.FirstPassenger].DamageCheckSitPosition.Position;
        yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(victim)
            .Hit(new() { OwnerId = victim, OtherId = -1, Damage = 9999, HitPos = head + Vector3.UnitZ, HitDir = -Vector3.UnitZ, DamageType = DamageType.Bullet }));
        yard.Run(0.1);
        Assert.Equal([false], ends);
    }

    [Fact]
    public void Who_gives_up_in_a_talk_at_the_wheel_of_a_lent_car_is_seen_on_foot()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -55] }, { 'task': 'PutPlayerInCarTask' },"
            + "{ 'task': 'EmptyWaitTask', 'waitTime': 1 }, { 'task': 'ShowDialogTask', 'lines': [{ 'who': 'Hero', 'says': 'Date/3/2' }] }");
        yard.Run(2);
        Assert.True(yard.IsPaused && yard.Find<IPlayerManager>().IsPlayerCarDrive());
        yard.In(() => yard.Quests.AbortCurrentQuest(needRestart: false));
        yard.Run(4);
        yard.Hold("W", 2);
        Assert.InRange(Vector3.Distance(yard.Eye.Transform.Position, yard.Place), 1, 6);
    }

    [Fact]
    public void A_dialog_that_something_opens_over_comes_back_or_gives_way_but_never_leaves_the_game_paused()
    {
        using var yard = Yard.WithQuests();
        const string Talk = "{ 'task': 'ShowDialogTask', 'lines': [{ 'who': 'Hero', 'says': 'Date/3/2' }] }";
        var ends = yard.Ends();
        yard.Begin(Talk);
        // As they do for a hero whom a blast throws out of his car in the moment in which the talk begins.
        yard.In(yard.Find<IDefaultView>().Open);
        yard.Run(0.1);
        Assert.True(yard.IsPaused && yard.Find<IDialogView>().IsActive());
        yard.Tap("Escape");
        Assert.Equal([true], ends);
        Assert.True(!yard.IsPaused && yard.ShowsHud && yard.Find<IDefaultView>().IsActive());

        yard.Begin(Wait, "'confirm': { 'who': 'Zinnia', 'says': 'Date/3/Call' },");
        yard.Run(0.1);
        Assert.True(yard.Find<IConfirmDialogView>().IsActive());
        yard.Begin(Talk, id: "Other");
        Assert.True(yard.Find<IDialogView>().IsActive());
        yard.Tap("Escape");
        yard.Run(0.1);
        Assert.True(!yard.IsPaused && yard.Quests.CurrentQuest == null && !yard.Find<IConfirmDialogView>().IsActive());
    }

    [Fact]
    public void Tasks_that_go_round_in_a_circle_fail_their_quest_with_one_report()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin("{ 'task': 'StopQuestTimerTask' }, { 'task': 'DriveToPointTask', 'at': [0, 0, 30] }");
        yard.Run(0.2);
        yard.ExpectError("Play went on");
        Assert.Equal([false], ends);
    }

    [Fact]
    public void Stars_pay_in_full_once_and_before_they_are_shown()
    {
        using var yard = Yard.WithQuests();
        foreach (int pay in (int[])[150, 15])
        {
            int before = yard.Money;
            yard.Cheat("quest start Yard/Zone");
            yard.Run(2);
            yard.Put(14, 0, -2);
            Assert.Equal((2, before + pay), (yard.Find<IGameStarsUIController>().ActivateStars, yard.Money));
            yard.Tap("Enter");
            Assert.True(yard.Find<IGameRewardView>().IsActive());
            yard.Tap("Escape");
            Assert.Equal((false, before + pay), (yard.IsPaused, yard.Money));
        }
    }

    [Fact]
    public void The_question_and_the_shop_can_each_turn_a_quest_down_and_leave_none_behind()
    {
        using var yard = Yard.WithQuests();
        var conditions = yard.Find<IGameConditionManager>();
        const string Question = "'confirm': { 'who': 'Zinnia', 'says': 'Date/3/Call' },";
        yard.Begin(Wait, Question);
        yard.Tap("Escape");
        Assert.False(yard.IsPaused || conditions.IsQuestActive());

        yard.Begin(Wait, Question + "'needPreparation': true, 'weaponRequirement': 'Rifle',");
        yard.Run(0.2);
        yard.Tap("Enter");
        Assert.True(conditions.PreparingForQuest());
        Assert.Equal((false, ShopCategory.Rifle), (yard.Quests.CanStartQuest(out var lacks), lacks));
        yard.In(yard.Find<ICanvasManager>().OpenSceneView);
        yard.Run(0.2);
        Assert.False(conditions.PreparingForQuest() || conditions.IsQuestActive());
    }

    [Fact]
    public void A_quest_that_is_prepared_in_the_shop_begins_at_its_start_point_when_the_player_is_ready()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'ShowRandomDialogTask', 'lines': [{ 'name': 'Quests', 'says': 'Date/3/1', 'at': [62, 0, -80] }, { 'says': 'Date/3/1' }] }," + Wait,
            "'needPreparation': true, 'start': [60, 0, -80],");
        yard.Run(0.3);
        yard.In(((PushButton)yard.World.Interface.Find("Ready")!).Push);
        yard.Run(0.3);
        Assert.True(yard.Find<IDialogView>().IsActive() && Vector3.Distance(yard.Place, new(60, 0, -80)) < 1);
        yard.Tap("PadB");
        Assert.True(yard.Quests.CurrentTask is EmptyWaitTask && !yard.IsPaused && yard.Find<IGameConditionManager>().IsQuestActive());
    }

    [Fact]
    public void A_quest_chosen_during_an_arrest_begins_when_the_hero_is_free()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("arrest");
        for (int i = 0; i < 600 && yard.Find<IFilmManager>().Current == null; i++) yard.Frame();
        yard.Run(0.5);
        yard.Tap("Escape");
        yard.In(() => yard.Find<IGlobalQuestManager>().PrepareAndStartQuest("Yard/Zone"));
        yard.Run(1);
        Assert.Null(yard.Quests.CurrentQuest);
        for (int i = 0; i < 6000 && yard.Quests.CurrentQuest == null; i++) yard.Frame();
        yard.Run(0.5);
        Assert.Equal(("Yard/Zone", PlayerGameCondition.Alive), (yard.Quests.CurrentQuest?.QuestId, yard.Player.PlayerCurrentCondition()));
        Assert.True(yard.ShowsHud && !yard.IsPaused && Vector3.Distance(yard.Place, new(0, 0, -4)) < 1);
    }

    [Fact]
    public void A_death_in_a_film_that_does_not_pause_ends_film_and_quest()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin("{ 'task': 'TimelineTask', 'timeline': 'films/two-left-boots', 'at': [0, 0, 0], 'playerInCutscene': true, 'needPause': false }",
            "'end': [60, 0, -80],");
        yard.Run(1);
        yard.Do("hurt 1000");
        yard.Run(10);
        Assert.Equal([false], ends);
        Assert.True(yard.ShowsHud && !yard.IsPaused && yard.Body.Renderer!.IsRunning && Vector3.Distance(yard.Place, new(60, 0, -80)) < 1);
    }

    [Fact]
    public void A_task_leads_to_another_mode_and_a_quest_chosen_there_leads_back()
    {
        using var yard = Yard.WithQuests();
        var (modes, registry) = (yard.Find<IGameModeManager>(), yard.Find<IGlobalQuestManager>());
        yard.In(() => registry.PrepareAndStartQuest("Yard/Film"));
        yard.Run(0.5);
        yard.Cheat("mode Yard");
        yard.Run(5);
        Assert.False(yard.IsPaused || yard.Find<IGameConditionManager>().IsQuestActive());
        yard.In(() => registry.PrepareAndStartQuest("Yard/Zone"));
        yard.Run(5);
        Assert.Equal(("QuestYard", "Yard/Zone"), (modes.CurrentGameMode(), yard.Quests.CurrentQuest?.QuestId));

        yard.Cheat("quest fail");
        yard.Begin("{ 'task': 'RunGameModeTask', 'modeType': 'Yard', 'playerSpawnWorldPosition': [60, 0, -80] }, { 'task': 'ShowDialogTask', 'lines': [{ 'says': 'Date/3/1' }] }");
        yard.Run(5);
        Assert.True(Vector3.Distance(yard.Find<IPlayerManager>().GetPlayerPosition(), new(60, 0, -80)) < 1);
        Assert.False(yard.IsPaused || yard.Find<IGameConditionManager>().IsQuestActive());
    }

    [Fact]
    public void The_arenas_announcement_leads_to_its_quest_from_any_place()
    {
        using var yard = Yard.WithQuests();
        var news = (AnnouncementManager)yard.Find<IAnnouncementManager>();
        typeof(AnnouncementManager).GetProperty(nameof(news.ArenaQuestName))!.SetValue(news, "Yard/Zone");
        yard.Cheat("mode Yard");
        yard.Run(5);
        yard.In(() =>
        {
            yard.Find<IAnnouncementView>().OpenAndShowBonus(false);
            news.OpenArenaScene();
        });
        yard.Run(5);
        Assert.Equal(("QuestYard", "Yard/Zone"), (yard.Find<IGameModeManager>().CurrentGameMode(), yard.Quests.CurrentQuest?.QuestId));
    }

    [Fact]
    public void A_talk_waits_until_the_player_has_left_the_table()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin("{ 'task': 'RunMiniGameTask', 'gameType': 'BlackJack' }, { 'task': 'EmptyWaitTask', 'waitTime': 0.1 },"
            + "{ 'task': 'ShowDialogTask', 'lines': [{ 'who': 'Hero', 'says': 'Date/3/2' }] }");
        yard.Run(1);
        Assert.True(yard.IsPaused && !yard.Find<IDialogView>().IsActive());
        for (int i = 0; i < 3 && !yard.Find<IDialogView>().IsActive(); i++)
        {
            yard.Tap("PadB");
            yard.Run(0.5);
        }
        Assert.True(yard.Find<IDialogView>().IsActive());
        yard.Tap("PadB");
        Assert.Equal([true], ends);
        Assert.True(yard.ShowsHud && !yard.IsPaused);
    }

    [Fact]
    public void A_quest_for_one_form_offers_the_change_and_fails_for_whoever_refuses_it_later()
    {
        using var yard = Yard.WithQuests();
        var (slots, ends, question) = (yard.Find<ISlotsManager>(), yard.Ends(), yard.Find<IYesNoView>());
        yard.In(() => yard.Find<IStorageManager>().GiveReward(new(new("ArchetypePack/Transformer"), 1)));
        yard.Begin(Wait, "'availableArchetypes': ['Archetype/Transformer'],");
        yard.Run(0.5);
        Assert.True(question.IsActive() && yard.Quests.CurrentQuest == null);
        yard.Tap("Enter");
        Assert.Equal(("Archetype/Transformer", "Test", false), (slots.GetEquippedArchetype().GetName(), yard.Quests.CurrentQuest?.QuestId, yard.IsPaused));

        yard.In(() => slots.UnequipItem("ArchetypePack/Transformer"));
        yard.Run(1.5);
        Assert.True(question.IsActive());
        yard.Tap("Escape");
        Assert.Equal([false], ends);
        Assert.False(yard.IsPaused);
    }

    [Fact]
    public void Whoever_is_a_car_himself_takes_no_wheel_and_is_asked_to_change_first()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("give ArchetypePack/Transformer");
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/Van', 'at': [8, 0, 4] }, { 'task': 'GetIntoSpawnedCarTask' }");
        yard.Run(0.5);
        Assert.True(yard.Find<IYesNoView>().IsActive() && yard.Quests.CurrentQuest == null);
        yard.Tap("Enter");
        Assert.Equal(("Archetype/Default", "Test"), (yard.Find<ISlotsManager>().GetEquippedArchetype().GetName(), yard.Quests.CurrentQuest?.QuestId));
    }

    [Fact]
    public void A_call_rings_after_forty_seconds_six_times_and_is_dropped_or_answered()
    {
        using var yard = new Yard(30);
        var hud = yard.Find<ICommonGameView>();
        int answered = 0, rings = 0;
        bool wasRinging = false;
        Call(10);
        yard.Run(39.9);
        Assert.False(hud.IsPhonePanelOpened());
        yard.Run(19.9, () =>
        {
            bool isRinging = yard.World.Sound.Voices.Any(voice => yard.World.Sound.Library.Find(SoundType.QuestPhone)!.Clips.Contains(voice.Clip));
            (rings, wasRinging) = (rings + (isRinging && !wasRinging ? 1 : 0), isRinging);
        });
        Assert.True(hud.IsPhonePanelOpened());
        yard.Run(0.4);
        Assert.Equal((false, 6, 0), (hud.IsPhonePanelOpened(), rings, answered));

        // Later calls wait ten minutes, which this one makes up for.
        Call(-599);
        yard.Run(1.5);
        yard.Tap("T");
        Assert.Equal((false, 1), (hud.IsPhonePanelOpened(), answered));

        // Declining silences the phone for a day.
        Call(-599);
        yard.Run(1.5);
        yard.Hold("T", 1.5);
        Call(-599);
        yard.Run(2);
        Assert.Equal((false, 1), (hud.IsPhonePanelOpened(), answered));
        yard.Cheat("date +25");
        yard.Run(1.5);
        Assert.True(hud.IsPhonePanelOpened());

        void Call(float seconds) => yard.In(() => yard.Find<IPlayerPhoneManager>().AddIncomingCall(new(() => answered++, null, null, "", seconds)));
    }

    [Fact]
    public void A_lesson_names_the_keys_in_use_and_can_be_skipped_after_fifteen_idle_seconds_also_in_a_pause()
    {
        using var yard = Yard.WithQuests();
        var (overlay, ends) = (yard.Find<ITutorialView>(), yard.Ends());
        yard.Cheat("quest start Yard/Lesson");
        yard.Run(14.8);
        Assert.False(overlay.OffersSkip);
        yard.Run(0.4);
        Assert.True(overlay.OffersSkip);
        yard.Hold("S", 1.1);
        Assert.Equal(("Kick with F.", true, false), (overlay.Description, yard.IsPaused, overlay.OffersSkip));
        yard.World.Input.LastDevice = Device.Gamepad;
        yard.Run(15.1);
        Assert.Equal(("Kick with B.", true), (overlay.Description, overlay.OffersSkip));
        yard.Hold("PadLeft", 1);
        Assert.Equal([true], ends);
        Assert.Equal(("", false), (overlay.Description, yard.IsPaused));
    }

    [Fact]
    public void A_quest_shows_itself_when_it_is_activated_by_name_and_a_beacon_stands_until_it_is_removed()
    {
        using var yard = Yard.WithQuests();
        var (marks, map) = (yard.Find<IMarkManager>(), yard.Find<MapManager>().Chart);
        Assert.Equal((-1, false), (yard.Quests.GetQuestMapMarkId("Yard/Call"), IsListed()));
        yard.In(() => yard.Quests.ActivateQuestManually("Yard/Call"));
        yard.In(() => marks.SpawnMark(MarkType.MiniBoss, 77, new(5, 0, 5)));
        yard.Run(0.2);
        int quest = yard.Quests.GetQuestMapMarkId("Yard/Call");
        Assert.True(map.Find(quest) != null && map.Find(77) != null && IsListed());
        yard.In(() => yard.Quests.DeactivateManuallyQuest("Yard/Call"));
        yard.In(() => marks.RemoveMark(77));
        yard.Run(0.7);
        Assert.True(map.Find(quest) == null && map.Find(77) == null);

        bool IsListed() => yard.Find<IGlobalQuestManager>().GetQuestsFromQuestLine("Quests").Single(entry => entry.QuestId == "Yard/Call").Available;
    }

    [Fact]
    public void Whoever_of_the_story_is_knocked_down_talks_by_phone_and_stands_there_again_once_the_hero_was_away()
    {
        using var yard = Yard.WithQuests();
        var actors = yard.Find<IQuestActors>();
        yard.Put(-4, 0, 1);
        yard.Run(1);
        var (crowd, near) = (yard.Find<IPedestrianManager>(), new List<int>());
        yard.In(() => crowd.GetIDsInSphereNonAlloc(yard.Place, 5, near));
        yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(near.Single()).Hit(new() { OwnerId = near[0], OtherId = -1, Damage = 900, DamageType = DamageType.Blunt }));
        yard.Run(1);
        Assert.Null(Find());
        yard.Put(-4, 0, -40);
        yard.Run(12);
        yard.Put(-4, 0, 1);
        Assert.NotNull(Find());

        StageFigure? Find()
        {
            using var _ = yard.World.Enter();
            var figure = actors.FindFigure("Pim in the yard", 10);
            actors.ReturnToPlaces();
            return figure;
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
        yard.Run(1);
        Assert.Equal([1, 3], yard.Quests.CurrentTask!.GetTaskProgress());

        var vehicles = yard.Quests.Helpers.VehicleHelper;
        int van = vehicles.Vehicles.Single().Id;
        yard.In(() => yard.Find<IUniversalDialer>().Dial<IVehicleManager>(van).ForcedRemoveObjectByID(van));
        yard.Run(0.2);
        Assert.True(vehicles.Vehicles.Single() is { IsGone: false } other && other.Id != van);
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
            Assert.True(timer.GetQuestTimer(out left) && left is > 15.2f and < 15.6f);
            yard.Run(7.9);
            yard.Put(60, 0, -60);
            Assert.Equal((12, 1, before + pay), (yard.Find<IGameStarsUIController>().Score, yard.Find<IGameStarsUIController>().ActivateStars, yard.Money));
            yard.Tap("Enter");
            yard.Tap("Escape");
        }
    }

    [Fact]
    public void Of_overlapping_places_the_older_is_offered_and_the_next_follows_its_removal()
    {
        using var yard = new Yard();
        var (places, panel) = (yard.Find<IPlayerActivityManager>(), yard.Find<IActivityOfferPanel>());
        List<IActivityObject> taken = [];
        ActivityObject first = Place("Shop"), second = Place("Quests");
        yard.In(() => places.AddListener<PlayerActivityActivate>(place => taken.Add(place.ActivityObject), EventContextType.Scene));
        yard.Run(0.3);
        yard.Tap("PadY");
        Assert.Equal([first], taken);
        yard.In(() => places.RemoveObject(first));
        yard.Run(0.3);
        Assert.Same(second.OfferDescription, panel.Shown);
        yard.Put(0, 0, 4);
        Assert.Null(panel.Shown);

        ActivityObject Place(string title)
        {
            var place = yard.World.Scenes.Active.AddObject(title).Add(new ActivityObject { OfferDescription = new("money", title) });
            yard.In(() => places.AddObject(place));
            return place;
        }
    }
}
