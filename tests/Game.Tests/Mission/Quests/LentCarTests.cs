/*
 * Plays short quests that lend the hero a car and checks what becomes of the car, its passenger,
 * its load and the hero when things go wrong or the quest ends. Each test builds its own yard,
 * places the hero, begins a quest from task text and lets time run, because tasks, spawning and
 * getting in or out need time to take effect. Then it strikes, moves or leaves the car and reads
 * the outcome from the quest's vehicle list, the depot or the running car presenters. The list
 * from Ends holds true for a quest won and false for one lost, and stays empty while it goes on.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Presenters;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Tests.Mission.Hero;
using static Halyard.Game.Tests.Mission.Quests.QuestYard;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Cars that a quest lends to the hero, and who sits in them.</summary>
public sealed class LentCarTests
{
    [Fact]
    public void A_scratch_too_many_loses_a_quest_that_wants_its_car_whole()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -55] }, { 'task': 'PutPlayerInCarTask' },"
            + "{ 'task': 'DriveToPointTask', 'at': [70, 0, 60], 'percentHPCarFail': 80, 'failIfDamaged': true }");
        // Gives the first two tasks time to pass, so that the drive, which sets the limit of 80
        // percent, is the current task when the first scratch comes.
        yard.Run(1);
        Scratch(10);
        Assert.Empty(ends);
        // The first scratch leaves 90 percent, above the limit of 80; this one brings the car to
        // 75 and the quest is lost.
        Scratch(15);
        Assert.Equal([false], ends);

        // Turns a share of the car's default health into damage, so the test holds whatever health
        // the car's data gives it.
        void Scratch(float percent)
        {
            int car = yard.Quests.Helpers.VehicleHelper.Vehicles[0].Id;
            float health = yard.Find<IDatabaseManager>().GetInfo<VehicleInfo>("Vehicle/Car/SedanB").DefaultHealth;
            yard.Strike(car, health * percent / 100, DamageType.Simple);
            yard.Run(0.1);
        }
    }

    /// <summary>
    /// The short wait between the spawning and the getting in makes sure that the task before the
    /// current one is not the one that spawned the car. With failQuestIfDestroy off, losing the car
    /// must not end the quest.
    /// </summary>
    [Fact]
    public void A_lent_car_that_is_lost_on_the_way_waits_again_where_it_began_whatever_task_came_before()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'failQuestIfDestroy': false, 'at': [70, 0, -50] },"
            + "{ 'task': 'EmptyWaitTask', 'waitTime': 0.1 }, { 'task': 'GetIntoSpawnedCarTask' }");
        var cars = yard.Quests.Helpers.VehicleHelper.Vehicles;
        // The second round destroys the replacement, which shows that a car that came back can
        // come back again.
        for (int lost = 0; lost < 2; lost++)
        {
            yard.Run(0.5);
            yard.Strike(cars[^1].Id, 99999, DamageType.Explosion);
            yard.Run(2);
            Assert.All(cars, other => Assert.True(other.IsGone));
            yard.Run(3);
            Assert.IsType<GetIntoSpawnedCarTask>(yard.Quests.CurrentTask);
            // The car began at -50, so a Z below -45 means the new one stands near that place and
            // not somewhere along the way. Single also rules out two cars coming at once.
            Assert.True(Assert.Single(cars, other => !other.IsGone).CurrentPosition.Z < -45);
        }
        Assert.Empty(ends);
    }

    /// <summary>
    /// The first quest is failed and the hero gets out, which leaves its sedan standing in the yard
    /// as a false target. The second quest then lends a van and loads it without seating the hero,
    /// so the load must follow the lent car and not the one he last drove.
    /// </summary>
    [Fact]
    public void A_load_lies_on_the_lent_car_and_not_on_the_one_he_drove_before_and_does_not_go_with_it()
    {
        using var yard = Yard.WithQuests();
        var depot = yard.Find<VehicleDepot>();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -50] }, { 'task': 'PutPlayerInCarTask' }, " + Wait);
        yard.Run(0.5);
        yard.In(yard.Quests.FailCurrentQuest);
        yard.In(yard.Quests.Helpers.PlayerHelper.GetOutPlayerFromCar);
        yard.Run(0.5);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/Van', 'at': [70, 0, -30] }, "
            + "{ 'task': 'LoadVehicleTask', 'load': 'city/crate' }, " + Wait);
        yard.Run(0.1);
        // The kept sedan and the new van are both there, otherwise the search for the loaded one
        // would prove nothing.
        Assert.Equal(2, depot.Shown.Length);
        var loaded = Assert.Single(depot.Shown.ToArray(), vehicle => FindLoad(vehicle) != null);
        Assert.Equal(yard.Quests.Helpers.VehicleHelper.Vehicles[^1].Id, loaded.ID);

        // Fetched while the van still stands, since afterwards there is no vehicle left to search
        // for it.
        var load = FindLoad(loaded)!;
        yard.In(() => yard.Quests.Helpers.SpawnCleaner.Clear(default, 150));
        yard.In(yard.Quests.Helpers.VehicleHelper.RemoveAllVehicles);
        yard.Run(0.1);
        // The crate has to be taken off the van and switched off, not merely vanish along with the
        // vehicle it hung on.
        Assert.Equal((0, false, null), (depot.Shown.Length, load.IsActive, load.Parent));

        static SceneObject? FindLoad(VehicleContainer vehicle) => vehicle.Model.Renderer.Object.FindNamed("city/crate(Clone)");
    }

    [Fact]
    public void Whoever_gets_out_on_the_way_is_told_to_get_back_in_and_not_to_find_the_car()
    {
        using var yard = Yard.WithQuests();
        yard.Put(67, 0, -50);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -50] },"
            + "{ 'task': 'GetIntoSpawnedCarTask', 'description': 'Main1/4/Car' }, { 'task': 'DriveToPointTask', 'at': [70, 0, 60] }");
        // The first pass meets the task as written, with its own description. Getting out during
        // the drive brings a task of the same type back with another instruction, and the second
        // pass shows that getting in again resumes the drive.
        foreach (string told in (string[])["Main1/4/Car", "Race/Return"])
        {
            Assert.Equal(told, Assert.IsType<GetIntoSpawnedCarTask>(yard.Quests.CurrentTask).Instruction);
            yard.Hold("E", 0.1);
            yard.Run(5);
            Assert.IsType<DriveToPointTask>(yard.Quests.CurrentTask);
            yard.Hold("E", 0.1);
            yard.Run(4);
        }
    }

    /// <summary>
    /// The crate stands exactly on the van's place. The lamp is spawned 14 away from the hero at
    /// -60, which comes to -46, the same spot.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_car_whose_place_is_taken_comes_beside_it_whole_and_upright(bool isCrate)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        if (isCrate) yard.Build(new(70, 0.6f, -46), new(2, 1.2f, 2)).Layer = yard.World.Layers[MissionLayers.Furniture];
        else yard.Cheat("spawn Prop/Lamp 14");
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/Van', 'at': [70, 0, -46] }, " + Wait);
        yard.Run(2);
        var van = yard.Find<VehicleDepot>().Find(yard.Quests.Helpers.VehicleHelper.Vehicles[0].Id)!;
        // At least 1 away means that it did not come into the obstacle, at most 8 that it is still
        // beside it. The next two checks rule out a van that was tipped over or damaged by coming
        // too close.
        Assert.InRange(Vector3.Distance(van.Transform.Position, new(70, 0, -46)), 1, 8);
        Assert.True(van.Transform.Up.Y > 0.99f);
        Assert.Equal(van.Status.MaxHealth, van.Status.CurrentHealth);
    }

    /// <summary>
    /// The van is not destroyed here but carried 40 away from its place, from -50 to -10. That
    /// alone has to bring one back to where it began, even while the current task is about boxes
    /// and not about driving.
    /// </summary>
    [Fact]
    public void The_van_for_the_boxes_comes_back_when_it_was_thrown_away_too()
    {
        using var yard = Yard.WithQuests();
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/Van', 'failQuestIfDestroy': false, 'at': [70, 0, -50] },"
            + "{ 'task': 'GravigunTask', 'stages': [{ 'items': [{ 'propName': 'Prop/Bin', 'at': [4, 0, 4], 'targetType': 'ReachSpace', "
            + "'target': { 'at': [9, 0, 9], 'size': [3, 3, 3] } }] }] }");
        yard.Run(0.5);
        var van = yard.Quests.Helpers.VehicleHelper.Vehicles[0];
        yard.In(() => yard.Find<VehicleDepot>().Find(van.Id)!.Transform.Position = new(70, 0, -10));
        yard.Run(1);
        Assert.Single(yard.Quests.Helpers.VehicleHelper.Vehicles, other => Vector3.Distance(other.CurrentPosition, new(70, 0, -50)) < 2);
    }

    /// <summary>
    /// The hero stands once in the very middle of the car's place and once off centre, at 70.6 and
    /// -48.5, where he would still be inside the car.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.6f, 1.5f)]
    public void A_car_that_comes_where_the_hero_stands_puts_him_beside_it(float aside, float ahead)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70 + aside, 0, -50 + ahead);
        yard.Run(0.2);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -50] }, { 'task': 'GetIntoSpawnedCarTask' }");
        yard.Run(1);
        // The car must not be lifted by the hero, nor he end up on its roof or under the ground,
        // so both heights have to stay within 0.1 of zero.
        Assert.InRange(yard.Quests.Helpers.VehicleHelper.Vehicles[0].CurrentPosition.Y, -0.1f, 0.1f);
        Assert.InRange(Vector3.Distance(new(70, 0, -50), yard.Place), 2.5f, 4);
        Assert.InRange(yard.Place.Y, -0.1f, 0.1f);
    }

    /// <summary>
    /// The passenger text goes into the spawn task as it is; left empty, the car carries nobody of
    /// the quest. In the first case the hero still drives after the loss and one car runs, in the
    /// second he is on foot and no car is left.
    /// </summary>
    [Theory]
    [InlineData("", true)]
    [InlineData("'npcNames': ['NPC/MrSallow'],", false)]
    public void Who_loses_keeps_his_lent_car_unless_somebody_of_the_quest_sits_in_it(string passenger, bool keeps)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin($"{{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', {passenger} 'at': [70, 0, -55] }}, {{ 'task': 'PutPlayerInCarTask' }}, "
            + $"{{ 'task': 'EmptyWaitTask', 'waitTime': 9 }}");
        yard.Run(2);
        yard.In(yard.Quests.FailCurrentQuest);
        yard.Run(1);
        Assert.Equal((keeps, keeps ? 1 : 0),
            (yard.Find<IPlayerManager>().IsPlayerCarDrive(), yard.World.Scenes.AllComponents<CarPresenter>().Count(car => car.IsRunning)));
    }

    /// <summary>The other one begins at the same place with the same car.</summary>
    [Theory]
    [InlineData("Test", 12, 1)]
    [InlineData("Other", 12, 2)]
    [InlineData("Other", 0, 1)]
    public void A_car_that_he_has_kept_goes_as_its_quest_begins_again_and_not_as_another_one_does(string next, float moved, int cars)
    {
        const string lend = "{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -55] }, ";
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin(lend + "{ 'task': 'PutPlayerInCarTask' }, " + Wait);
        yard.Run(2);
        yard.In(yard.Quests.FailCurrentQuest);
        yard.Hold("E", 0.1);
        yard.Run(3);
        yard.World.Scenes.AllComponents<CarPresenter>().Single(car => car.IsRunning).Transform.Position += new Vector3(moved, 0, 0);
        yard.Begin(lend + Wait, id: next);
        yard.Run(1);
        Assert.Equal(cars, yard.World.Scenes.AllComponents<CarPresenter>().Count(car => car.IsRunning));
    }

    [Fact]
    public void Who_wins_at_full_speed_finds_his_lent_car_beside_him()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'at': [70, 0, -55] }, { 'task': 'PutPlayerInCarTask' }, "
            + "{ 'task': 'EmptyWaitTask', 'waitTime': 9 }");
        yard.Run(2);
        var car = yard.World.Scenes.AllComponents<CarPresenter>().Single(car => car.IsRunning);
        // Speed and victory come in the same step, so the car has no time to slow down before the
        // quest ends. At 20 a second it could be 40 away after the two seconds below if it simply
        // rolled on.
        yard.In(() =>
        {
            car.Body.Velocity = car.Transform.Forward * 20;
            yard.Quests.CompleteCurrentQuest();
        });
        yard.Run(2);
        Assert.False(yard.Find<IPlayerManager>().IsPlayerCarDrive());
        // Looked up anew, because the car that stands there after the quest need not be the same
        // presenter as before.
        car = yard.World.Scenes.AllComponents<CarPresenter>().Single(car => car.IsRunning);
        Assert.InRange(Vector3.Distance(car.Transform.Position, yard.Place), 1, 5);
    }

    /// <summary>
    /// Covers driving forwards, backwards and a vehicle that is no ordinary car.
    /// </summary>
    [Theory]
    [InlineData("Car/SedanB", 35)]
    [InlineData("Car/SedanB", -20)]
    [InlineData("Special/Ball", 20)]
    public void A_talk_waits_until_the_vehicle_of_who_drives_at_full_speed_stands(string vehicle, float speed)
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin($"{{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/{vehicle}', 'at': [70, 0, -55] }}, {{ 'task': 'PutPlayerInCarTask' }}, "
            + "{ 'task': 'EmptyWaitTask', 'waitTime': 1 }, { 'task': 'DrawUpTask' }, " + QuestYard.Talk);
        yard.Run(0.5);
        var car = yard.World.Scenes.AllComponents<CarPresenter>().Single(car => car.IsRunning);
        // Set half a second into the one-second wait, so the vehicle is at full speed when the
        // task that draws it up begins.
        yard.In(() => car.Body.Velocity = car.Transform.Forward * speed);
        // The driver keeps pressing forwards all the while; the vehicle has to stop in spite of
        // him before the talk may begin.
        yard.Hold("W", 4.5);
        Assert.IsType<ShowDialogTask>(yard.Quests.CurrentTask);
        Assert.InRange(car.Body.Velocity.Length(), 0, 2);
    }

    [Fact]
    public void A_passenger_dies_in_the_heros_wreck_and_lies_beside_it()
    {
        using var yard = Yard.WithQuests();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'npcNames': ['NPC/MrSallow'], 'at': [70, 0, -55] }, "
            + "{ 'task': 'PutPlayerInCarTask' }, { 'task': 'EmptyWaitTask', 'waitTime': 9 }");
        yard.Run(1);
        var car = yard.Quests.Helpers.VehicleHelper.Vehicles[0];
        // Kept before the blow, so that the same person can be asked for by ID among the people on
        // foot afterwards.
        int passenger = car.Crew[0];
        yard.Strike(car.Id, 99999, DamageType.Explosion);
        yard.Run(0.1);
        var people = yard.Find<INPCManager>();
        Assert.True(people.IsContainsParentId(passenger));
        Assert.InRange(Vector3.Distance(people.GetInstancePosition(passenger), car.CurrentPosition), 0, 4);
        Assert.Equal(0, yard.Find<IPlayerManager>().GetPlayerHP());
    }

    /// <summary>
    /// The passenger is killed either on the road, by a hit on himself, or in his seat, by a hit on
    /// the car. Either way the quest is lost, although the car itself may stay and the hero has not
    /// got in yet.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_passenger_has_to_arrive_alive(bool isThrownOut)
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Put(70, 0, -60);
        yard.Begin("{ 'task': 'SpawnQuestCarTask', 'vehicleName': 'Vehicle/Car/SedanB', 'npcNames': ['NPC/MrSallow'], 'at': [70, 0, -55] }, "
            + "{ 'task': 'GetIntoSpawnedCarTask' }");
        yard.Run(1);
        var car = yard.Quests.Helpers.VehicleHelper.Vehicles[0];
        var body = yard.Find<VehicleDepot>().Find(car.Id)!;
        // The passenger's ID has to be read before he is thrown out, while he is still in the
        // crew.
        int victim = isThrownOut ? car.Crew[0] : car.Id;
        if (isThrownOut) yard.In(body.Crew!.ThrowOut);
        var head = body.Presenter.Seats[(int)SitPosition.FirstPassenger].DamageCheckSitPosition.Position;
        // The bullet starts 1 in front of the passenger's head along Z and flies straight back at
        // it, so a hit on the car is meant for his seat and not for the bodywork.
        yard.In(() => yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(victim)
            .Hit(new() { OwnerId = victim, OtherId = -1, Damage = 9999, HitPos = head + Vector3.UnitZ, HitDir = -Vector3.UnitZ, DamageType = DamageType.Bullet }));
        yard.Run(0.1);
        Assert.Equal([false], ends);
    }
}
