/*
 * Tests the props of the street: what fells them, what they do to the hero and his vehicles, how
 * they are hit, looted and taken apart, and when they vanish and return. Most tests set things
 * down with Place, which hands them to the manager and fills the shared props and copies, and then
 * drive the hero by keys or Board a vehicle first. Shoot delivers a hit directly, and Revisit
 * sends the hero out of sight and back. Tests that build a prop themselves must pass it to the
 * manager and toggle it on before it takes part. Outcomes are read mainly from IsDynamic, which
 * tells that a prop has given way, and IsShown.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Map;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Things.Pickups;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Things;

public sealed class PropTests : IDisposable
{
    private readonly Yard yard = new();
    /// <summary>
    /// Holds, by a thing's index in Place, whether its standing copy is to be seen. The manager's
    /// side writes it through SetStanding, so a test can check that copy and presenter change
    /// places properly.
    /// </summary>
    private readonly Dictionary<int, bool> copies = [];
    private readonly PDOManager manager;
    private PseudoDynamicObject[] props = [];

    public PropTests()
    {
        manager = yard.Find<PDOManager>();
        yard.Put(-70, 0, 40);
    }

    public void Dispose() => yard.Dispose();

    [Fact]
    public void A_sprint_fells_one_of_four_bins_and_all_stand_again_after_a_walk()
    {
        Place(("Bin", -70, 50), ("Bin", -67, 50), ("Bin", -73, 50), ("Bin", -76, 50));
        // Exactly one of the two must be visible: the copy, or the presenter's renderer. A missing
        // presenter gives null == true, which is false, so the copy must then stand. Hold and Run
        // are handed this check, so that it also covers the time in between and not just the end.
        void EachIsSeenOnce()
            => Assert.All(props.Index(), prop => Assert.NotEqual(copies[prop.Index], prop.Item.Presenter?.Renderer.IsEnabled == true));

        yard.Hold("W+Shift", 2.2, EachIsSeenOnce);
        yard.Run(2, EachIsSeenOnce);

        Assert.Equal([true, false, false, false], props.Select(prop => prop.IsDynamic));
        // An Up.Y below 0.5 means a tilt of more than 60 degrees. A bin that stayed upright passes
        // too if it was pushed more than 1.5 metres on from z = 50.
        Assert.True(props[0].Presenter!.Transform.Up.Y < 0.5f || props[0].Centre.Z > 51.5f, "The bin has not given way.");
        Assert.Equal(1, yard.Find<IGameStatisticsManager>().GetRate(GameStatisticsType.KnockDownTrashCans));

        // This spot is some 200 metres from the bins, far enough for none to be shown. Coming back
        // must set the felled bin upright at its first place, not where it had rolled.
        yard.Put(85, 0, -85);
        yard.Run(3, EachIsSeenOnce);
        Assert.Equal(0, manager.ShownCount);
        yard.Put(-70, 0, 40);
        yard.Run(3, EachIsSeenOnce);
        Assert.All(props, prop => Assert.True(prop is { IsShown: true, IsDynamic: false }));
        Assert.Equal(new(-70, 0, 50), props[0].GetInstancePosition());
    }

    [Fact]
    public void What_lies_about_stays_while_he_looks_but_not_for_ever()
    {
        Place(("Bench", -70, 50));
        yard.Run(1);
        props[0].MakeDynamic(PDOInteractionTypes.Any);
        // Still there after 20 seconds and gone after 50, with the hero standing 10 metres away
        // all the while.
        yard.Run(20);
        Assert.True(props[0].IsShown);
        yard.Run(30);
        Assert.False(props[0].IsShown);
    }

    [Fact]
    public void A_felled_lamp_post_does_not_stay_against_a_wall()
    {
        Place(("Lamp", -70, 50));
        // The wall's near face is at z = 53, three metres behind the foot of the post, so a
        // leaning post can come to rest against it.
        yard.Build(new(-70, 5, 53.5f), new(20, 10, 1));
        yard.Run(1);
        props[0].MakeDynamic(PDOInteractionTypes.Any);
        var post = props[0].Presenter!;
        // Puts the post straight into the leaning pose, since a fall would not reliably end there.
        // Up.Y begins at about 0.89 and must get to 0.25 or less, which is within 15 degrees of
        // lying flat.
        post.Transform.Place(new(-70, 0.1f, 50), Rotations.Euler(27, 0, 0));
        yard.Run(4);
        Assert.InRange(MathF.Abs(post.Transform.Up.Y), 0, 0.25f);
    }

    [Theory]
    [InlineData("Lamp")]
    [InlineData("Fence")]
    public void What_is_firm_stands_up_to_the_hero(string kind)
    {
        Place((kind, -70, 50));
        yard.Hold("W+Shift", 2.5);
        Assert.False(props[0].IsDynamic);
    }

    [Fact]
    public void A_car_goes_through_a_lamp_post_which_is_gone_when_nobody_looks()
    {
        yard.Put(-70, 0, 20, yaw: 90);
        yard.World.Commands.Run("spawn Vehicle/Car/SedanB 4");
        yard.Act("go vehicle 10");
        yard.Hold("E", 0.1);
        yard.Run(4);
        Assert.True(yard.Player.IsPlayerCarDrive());
        var car = yard.Find<CarPlayerActor>().Held!.Transform;
        // The post is set by the car's real position and heading after boarding, because the exact
        // spot at which the car comes to stand is not fixed beforehand.
        var post = car.Position + car.Forward * 22;
        Place(("Lamp", post.X, post.Z));

        float health = yard.Find<CarPlayerActor>().GetVehicleHP();
        yard.Press("W");
        float before = 0;
        for (int frame = 0; frame < 600 && !props[0].IsDynamic; frame++)
        {
            // The speed is read before the frame is stepped, so the value kept is that of the
            // approach and not one already lowered by the blow.
            before = MathF.Max(before, yard.Speed);
            yard.Frame();
        }
        yard.Run(0.7);
        // It has left the bonnet, to one side.
        float aside = MathF.Abs(car.ToLocal(props[0].Centre).X);
        yard.Press("W", false);

        Assert.True(props[0].IsDynamic);
        Assert.InRange(aside, 1.2, 8);
        Assert.InRange(yard.Speed, before * 0.6f, before * 1.1f);
        // The damage is about one point of health for each metre per second: a car that came at 15
        // must lose between 13.5 and 16.5.
        Assert.InRange(health - yard.Find<CarPlayerActor>().GetVehicleHP(), before * 0.9f, before * 1.1f);
        yard.Hold("W", 1.5);
        yard.Hold("Space", 7);
        // Once the car has driven on and braked, the felled post is gone and its standing copy has
        // not come back either, so nothing is seen in its place.
        Assert.False(props[0].IsShown);
        Assert.False(copies[0]);
    }

    [Theory]
    [InlineData("W")]
    [InlineData("W+Shift")]
    public void Whoever_runs_into_a_bench_goes_over_it_and_keeps_his_pace(string keys)
    {
        Place(("Bench", -60, 0.6f));
        yard.Put(-60, 0.05f, -5);
        yard.Press(keys);
        // Gives him time to reach his full pace before it is measured, as the slowest speed is
        // compared with this value.
        yard.Run(0.6);
        float pace = yard.Speed, slowest = pace, highest = 0;
        // Ends when he is past the bench at z = 0.6, or after 300 frames if he is stuck, in which
        // case the slowest speed gives him away.
        for (int frame = 0; frame < 300 && yard.Place.Z < 2; frame++)
        {
            yard.Frame();
            (slowest, highest) = (MathF.Min(slowest, yard.Speed), MathF.Max(highest, yard.Place.Y));
        }
        Assert.InRange(slowest, pace * 0.6f, pace);
        // The height shows that he went over the bench and not through it, and the narrow range of
        // X that he did not go round it.
        Assert.InRange(highest, 0.3, 0.7);
        Assert.InRange(yard.Place.X, -60.3, -59.7);
    }

    [Theory]
    [InlineData("Special/Tank", "Plane", true)]
    [InlineData("Special/Tank", "Shrub", true)]
    [InlineData("Special/Mech", "Lime", true)]
    [InlineData("Car/SedanB", "Shrub", true)]
    [InlineData("Car/SedanB", "Lime", false)]
    [InlineData("Car/SedanB", "Plane", false)]
    [InlineData("Special/Tank", "Kiosk", true)]
    [InlineData("Special/Tank", "Swing", true)]
    [InlineData("Car/SedanB", "Kiosk", false)]
    [InlineData("Car/SedanB", "Table", true)]
    [InlineData("Car/SedanB", "Planter", true)]
    [InlineData("Car/SedanB", "CornerLamp", true)]
    public void What_stands_in_the_street_gives_way_to_what_is_heavy_enough_for_it(string vehicle, string thing, bool givesWay)
    {
        var start = Board(vehicle);
        Place((thing, start.X + 7, start.Z));
        // Even a kick of 1000 must leave the thing standing, so that what follows is owed to the
        // vehicle alone.
        using (yard.World.Enter()) manager.Kick(props[0].ID, new(EntityType.PDO, Curve.Constant(1000), 0), props[0].Centre, Vector3.UnitX);
        Assert.False(props[0].IsDynamic);

        yard.Hold("W", 5);
        // Giving way has two forms: the thing is knocked loose and becomes dynamic, or it goes to
        // pieces and is no longer shown. Testing IsDynamic alone would miss the second.
        Assert.Equal(givesWay, props[0].IsDynamic || !props[0].IsShown);
        // Round a trunk that stands, he may slide past.
        if (givesWay) Assert.True(yard.Player.GetPlayerTransform().Position.X > start.X + 10);
    }

    [Theory]
    [InlineData("Lamp", true)]
    [InlineData("Cherry", false)]
    [InlineData("Plane", false)]
    public void What_holds_a_car_together_with_a_house_gives_way_to_full_throttle(string thing, bool givesWay)
    {
        var start = Board("Car/SedanB");
        // The car looks along the x axis, so the largest X of its colliders is its front.
        // Measuring it keeps the gaps below right for the car's actual shape and place.
        float nose = yard.Find<CarPlayerActor>().Held!.Model.AllColliders.Max(collider => collider.Bounds.Max.X);
        // The house begins 0.3 metres before the nose and covers one side of it, while the thing
        // stands 0.5 before the nose on the other side. The car is thus held by both at once and
        // can't slip round the thing.
        yard.Build(new(nose + 1.3f, 5, start.Z - 1.1f), new(2, 10, 2));
        Place((thing, nose + 0.5f, start.Z + 0.6f));
        yard.Run(1);
        // Merely standing close for a second must not fell it, or the throttle would prove
        // nothing.
        Assert.False(props[0].IsDynamic);
        yard.Hold("W", 4);
        Assert.Equal(givesWay, props[0].IsDynamic);
    }

    [Fact]
    public void A_felled_tree_that_lands_on_its_foot_falls_over()
    {
        Place(("Cherry", -70, 50));
        // No push goes with this call, so the tree is loose but still upright on its foot. It has
        // to tip by itself until it is within about 17 degrees of lying flat.
        props[0].MakeDynamic(PDOInteractionTypes.Collision);
        yard.Run(3);
        Assert.InRange(MathF.Abs(props[0].Presenter!.Transform.Up.Y), 0, 0.3f);
    }

    [Fact]
    public void A_car_that_stands_at_a_plane_tree_gets_past_it_and_not_through_it()
    {
        var start = Board("Car/SedanB");
        Place(("Plane", start.X + 5, start.Z));
        yard.Press("W");
        for (int frame = 0; frame < 300 && yard.Player.GetPlayerTransform().Position.X < start.X + 5; frame++) yard.Frame();
        var place = yard.Player.GetPlayerTransform().Position;
        Assert.True(place.X >= start.X + 5);
        // Passing the trunk's X is not enough, as a car that went through it would do so as well.
        // The sideways shift of at least 0.9 metres proves the way round, and the 3 metres that it
        // was a short one.
        Assert.InRange(MathF.Abs(place.Z - start.Z), 0.9f, 3);
    }

    [Fact]
    public void Who_sits_on_a_bench_that_a_car_runs_over_leaps_off_it_though_he_looks_away()
    {
        var start = Board("Car/SedanB");
        Place(("Bench", start.X + 9, start.Z));
        var (crowd, people) = (yard.Find<PedestrianManager>(), yard.Find<INPCManager>());
        var seat = new Vector3(start.X + 9, 0, start.Z + 1.4f);
        int id;
        // A yaw of 90 turns him along the x axis, the way the car drives, so it comes from behind
        // him. The id is kept because he is looked up by it after he has left the crowd.
        using (yard.World.Enter()) id = crowd.AddNewPedestrian(people.CreateStatus("NPC/SimpleMan1"), seat, Rotations.Yaw(90)).GetInstanceID();
        yard.Hold("W", 2.5);
        // He must have left the crowd manager, yet the NPC manager must still know his place, more
        // than a metre from the seat.
        Assert.False(crowd.IsContainsParentId(id));
        Assert.True(Vector3.Distance(people.GetInstancePosition(id).Flat(), seat) > 1, "He has stayed.");
    }

    [Theory]
    [InlineData("Kiosk", false)]
    [InlineData("Lamp", true)]
    public void A_tank_leaves_a_kiosk_in_pieces_and_a_lamp_post_lying(string thing, bool staysWhole)
    {
        var start = Board("Special/Tank");
        Place((thing, start.X + 7, start.Z));
        yard.Press("W");
        // Stops at the first frame in which the thing is loose or no longer shown, so the check
        // sees the outcome of the blow itself and not a later clearing away.
        for (int frame = 0; frame < 300 && props[0] is { IsDynamic: false, IsShown: true }; frame++) yard.Frame();
        Assert.Equal(staysWhole, props[0].IsShown);
    }

    [Theory]
    [InlineData("Lime", 25, false)]
    [InlineData("Lime", 60, true)]
    [InlineData("Plane", 60, false)]
    [InlineData("Kiosk", 60, true)]
    [InlineData("Crate", 25, true)]
    public void What_is_rooted_is_felled_by_a_car_that_is_fast_enough_which_drives_on(string thing, float kmh, bool falls)
    {
        var start = Board("Car/SedanB");
        Place((thing, start.X + 8, start.Z));
        // Sets the speed directly, with no run-up, and turns km/h into metres per second: 60
        // becomes 16.7. At 25, or 6.9, the 8 metres take about 1.2 seconds, which the 1.5 below
        // still cover.
        yard.Find<CarPlayerActor>().Held!.Body.Velocity = Vector3.UnitX * (kmh / 3.6f);
        yard.Run(1.5);
        Assert.Equal(falls, props[0].IsDynamic);
        // Who fells the thing must keep more than a third of his speed, 5.6 of 16.7 at 60 km/h,
        // and who does not must have lost at least two thirds.
        Assert.Equal(falls, yard.Speed > kmh / 3.6f / 3);
    }

    /// <summary>
    /// The motorcycle is ridden under CarPlayerActor as well. At 30 km/h the hero stays in that
    /// actor, and at 98 he is thrown and the ragdoll takes over, though the bench gives way in both
    /// cases.
    /// </summary>
    [Theory]
    [InlineData(30, nameof(CarPlayerActor))]
    [InlineData(98, nameof(RagdollPlayerActor))]
    public void A_bench_throws_off_whoever_rides_into_it_fast(float kmh, string actor)
    {
        var start = Board("Moto/Sport");
        Place(("Bench", start.X + 8, start.Z));
        yard.Find<CarPlayerActor>().Held!.Body.Velocity = Vector3.UnitX * (kmh / 3.6f);
        yard.Run(1.5);
        Assert.True(props[0].IsDynamic);
        Assert.Equal(actor, yard.Actor);
    }

    /// <summary>
    /// Starting only 3 metres away keeps the bicycle slow. Either the thing falls and he gets
    /// beyond it, or it stands and holds him back; one without the other fails.
    /// </summary>
    [Theory]
    [InlineData("Bench", true)]
    [InlineData("Lamp", false)]
    public void A_bicycle_that_has_come_to_a_stand_at_a_bench_topples_it_and_goes_on_but_fells_no_lamp(string thing, bool falls)
    {
        var start = Board("Bicycle/City");
        Place((thing, start.X + 3, start.Z));
        yard.Hold("W", 4);
        Assert.Equal(falls, props[0].IsDynamic);
        Assert.Equal(falls, yard.Player.GetPlayerTransform().Position.X > start.X + 5);
    }

    [Fact]
    public void A_lamp_at_which_a_tank_stands_does_not_keep_it_from_setting_off()
    {
        var tank = Board("Special/Tank");
        // A tank is held by its own actor, so the front is read from TankPlayerActor and not from
        // CarPlayerActor as for the cars.
        float nose = yard.Find<TankPlayerActor>().Held!.Model.AllColliders.Max(collider => collider.Bounds.Max.X);
        Place(("Lamp", nose + 0.1005f, tank.Z));
        yard.Run(1);
        Assert.False(props[0].IsDynamic);
        yard.Hold("W", 4);
        Assert.True(yard.Player.GetPlayerTransform().Position.X > tank.X + 5);
    }

    [Fact]
    public void A_red_barrel_goes_off_in_the_shooters_name_and_takes_its_neighbour_along()
    {
        // Both other barrels are 3 metres from the first, where a blast does about 90, and the bin
        // is 8 metres off, beyond its reach of 6. That is why the bin alone is left at the end.
        Place(("RedBarrel", -70, 60), ("RedBarrel", -67, 60), ("Barrel", -73, 60), ("Bin", -70, 68));
        Shoot(props[0], 15);
        yard.Run(0.6);
        Assert.False(props[0].IsShown);
        // The neighbour was not shot, so the hero's id on it must have been passed on by the blast
        // of the first barrel.
        Assert.Equal(yard.Player.GetPlayerID(), ((HittablePseudoDynamicObject)props[1]).LastHitID);
        yard.Run(0.6);
        Assert.Equal([false, false, false, true], props.Select(prop => prop.IsShown));
    }

    [Fact]
    public void A_red_barrel_does_180_in_its_middle_and_nothing_from_6_metres_on()
    {
        Place(("RedBarrel", -70, 60));
        float[] metres = [0.5f, 3, 5, 6.1f];
        // A gauge must outlast the blast and stay in its place: 1000 points are far more than 180,
        // and neither the impulse nor a hit may make it dynamic. The health it has lost is then
        // the damage at its distance.
        var gauge = new HittablePDOInfo { Model = "city/barrel", Size = new(0.2f, 0.9f, 0.2f), MaxHP = 1000, StayImpulse = float.MaxValue, DynamicOnHit = false };
        Vector3[] ways = [Vector3.UnitX, -Vector3.UnitX, Vector3.UnitZ, -Vector3.UnitZ];
        var gauges = metres.Zip(ways, (distance, way) =>
        {
            // Half the gauge's width is added so that the distance runs to its near side and not
            // to its middle. Each gauge lies in a direction of its own, so that none stands in
            // front of another.
            var place = new Vector3(-70, 0, 60) + way * (distance + gauge.Size.X / 2);
            return new HittablePseudoDynamicObject(gauge, Matrix4x4.CreateTranslation(place));
        }).ToArray();
        using (yard.World.Enter())
        {
            foreach (var prop in gauges)
            {
                manager.SetUpPDO(prop);
                prop.TogglePDO(true);
            }
        }

        // A bullet would push it away from its place.
        Shoot(props[0], 15, DamageType.Fire);
        yard.Run(1);
        // The damage falls evenly from 180 to 0 over 6 metres, which gives 165, 90, 30 and 0 for
        // the four gauges. Max keeps the last, at 6.1, from turning negative, and a difference of
        // less than 2 is let pass.
        Assert.Equal(metres.Select(distance => 180 * MathF.Max(0, 1 - distance / 6)), gauges.Select(prop => 1000 - prop.CurrentHP),
            (expected, done) => MathF.Abs(expected - done) < 2);
    }

    [Fact]
    public void A_chest_throws_out_its_loot_once_and_is_empty_until_its_time_is_over()
    {
        var kind = new LootablePDOInfo
        {
            Model = "city/chest", OpenModel = "city/chest_open", LidModel = "city/chest_lid", Size = new(0.9f, 0.6f, 0.6f), MaxHP = 25,
            DynamicOnHit = false,
            LootInfo = new("Loot/Chest"), OpenDelay = 0.5f, LootableCooldown = 14,
        };
        // Made without Place, so copies has no entry 0 until the chest first calls SetStanding.
        // Reading copies[0] before that would throw.
        var chest = new LootablePseudoDynamicObject(kind, Matrix4x4.CreateTranslation(-70, 0, 60)) { Copy = new(SetStanding, 0) };
        var pickups = yard.Find<PickupManager>();
        yard.Run(2);
        using (yard.World.Enter())
        {
            manager.SetUpPDO(chest);
            chest.TogglePDO(true);
        }
        float ajar = 0;
        // Two blows of 10 leave 5 of the 25 points. The chest is still closed to looting by then,
        // but each blow must lift the lid by more than 5 degrees over the last.
        for (int blow = 0; blow < 2; blow++)
        {
            Shoot(chest, 10);
            yard.Run(0.7);
            float lid = Rotations.Angle(Quaternion.Identity, chest.Presenter!.Lid.Transform.LocalRotation);
            Assert.True(lid > ajar + 5 && chest.IsLootable);
            ajar = lid;
        }
        Shoot(chest, 10);
        yard.Run(3);
        Assert.InRange(pickups.ShownCount, 1, 3);

        // Eight seconds have passed since the third blow, 3 of waiting and 5 for the visit, so the
        // cooldown of 14 still runs and the chest is empty.
        Revisit();
        Assert.False(chest.IsLootable);
        Assert.False(copies[0]);
        // 30 would be enough to open a full chest, but this one must give no loot and add nothing
        // to the statistic.
        Shoot(chest, 30);
        yard.Run(3);
        Assert.Equal(0, pickups.ShownCount);
        Assert.Equal(1, yard.Find<IGameStatisticsManager>().GetRate(GameStatisticsType.LootChest));

        // Another 3 and 5 seconds make 16 since the opening, so the chest is full again and its
        // standing copy is back.
        Revisit();
        Assert.True(chest.IsLootable && copies[0]);
    }

    [Fact]
    public void He_reads_how_a_chest_opens_before_he_is_there_and_finds_a_box_only_with_a_gun_for_it()
    {
        yard.Put(-70, 0, 40);
        yard.World.Commands.Run("spawn Prop/Chest 10");
        var tips = yard.Find<HudTips>();
        // Polls once a second for up to 12, as other tips may be shown first. With no tip on show
        // the name is null, which counts as not yet.
        for (int second = 0; second < 12 && tips.Shown?.GetTipName() != TipType.Chest; second++) yard.Run(1);
        Assert.Equal(TipType.Chest, tips.Shown?.GetTipName());
        Assert.Contains(yard.Find<IMapManager>().Chart.Marks, mark => mark.Type == MapIconType.Chest);

        var pickups = yard.Find<IPickupManager>();
        // The same box is asked about twice with only the gun given in between, so the answer must
        // depend on what the hero carries.
        Assert.False(pickups.IsOfUse("Pickup/Ammunition/Unique"));
        yard.World.Commands.Run("give Weapon/Unique/Flamer");
        Assert.True(pickups.IsOfUse("Pickup/Ammunition/Unique"));
    }

    /// <summary>
    /// It takes three shots or a single kick. The pause after each press lets one blow take effect
    /// before the next begins.
    /// </summary>
    [Theory]
    [InlineData("MouseLeft", 3)]
    [InlineData("F", 1)]
    public void Whoever_stands_at_a_chest_opens_it_with_a_gun_that_points_over_it_or_a_kick_and_nobody_minds(string key, int times)
    {
        yard.Put(-70, 0, 40);
        yard.World.Commands.Run("give Weapon/Pistol/Pistol9mm");
        yard.World.Commands.Run("give Kick");
        yard.World.Commands.Run("spawn Prop/Chest 1");
        yard.Run(4);
        for (int time = 0; time < times; time++)
        {
            yard.Hold(key, 0.1);
            yard.Run(0.6);
        }
        yard.Run(1);
        Assert.True(yard.Find<IPoliceManager>().IsPlayerGivingUp());
        Assert.Equal(1, yard.Find<IGameStatisticsManager>().GetRate(GameStatisticsType.LootChest));
    }

    [Fact]
    public void The_pellets_of_a_shot_push_a_bin_like_a_single_bullet()
    {
        Place(("Bin", -70, 50), ("Bin", -67, 50));
        Shoot(props[0], 10);
        // The eight hits land with no time passing between them. Their pushes must not add up: the
        // second bin has to end within half a metre of the first, which took one.
        for (int pellet = 0; pellet < 8; pellet++) Shoot(props[1], 10);
        yard.Run(1);
        Assert.InRange(props[0].Centre.Z, 51, 60);
        Assert.Equal(props[0].Centre.Z, props[1].Centre.Z, 0.5f);
    }

    [Fact]
    public void A_bin_is_dragged_by_a_rope_and_taken_apart_for_its_materials()
    {
        Place(("Bin", -70, 50), ("Bin", -67, 50), ("Bin", -73, 50));
        // The pull points up and back towards the hero, so the bin has to come from z = 50 to
        // below 49 in half a second.
        using (yard.World.Enter()) manager.Drag(props[0].ID, props[0].Centre, new(0, 2, -4));
        yard.Run(0.5);
        Assert.True(props[0].IsDynamic && props[0].Centre.Z < 49);

        using (yard.World.Enter())
            foreach (var prop in props) manager.DropResources(prop.ID);
        var storage = yard.Find<IStorageManager>();
        Assert.InRange(storage.GetItemCount("Craft/Resources/Polymer") + storage.GetItemCount("Craft/Resources/Fiber"), 1, 12);
        Assert.All(props, prop => Assert.False(prop.IsShown || copies[Array.IndexOf(props, prop)]));
        Revisit();
        Assert.All(props, prop => Assert.True(prop.IsShown));
    }

    [Fact]
    public void A_quests_prop_yields_only_to_its_means_and_leaves_every_list()
    {
        using var _ = yard.World.Enter();
        var info = yard.Find<IDatabaseManager>().GetInfo<PDOInfo>("Prop/Scarecrow");
        var prop = new QuestPseudoDynamicObject(info, new(-70, 0, 50), Quaternion.Identity) { MeansOfActivation = PDOInteractionTypes.Kick };
        manager.SetUpQuestPDO(prop);
        prop.TogglePDO(true);

        // The hit and the grab are not among its means and must leave it standing. The kick of
        // only 100 then works, so it is the kind of act that decides.
        Shoot(prop, 10);
        manager.Grab(prop.ID, Vector3.UnitY);
        Assert.False(prop.IsDynamic);
        manager.Kick(prop.ID, new(EntityType.PDO, Curve.Constant(100), 0), prop.Centre, Vector3.UnitZ);
        Assert.True(prop.IsDynamic);

        manager.RemoveQuestPDO(prop);
        // The prop is loose when it is removed, so it has to leave the dynamic list, the shown
        // list and the lookup by id alike.
        Assert.Equal((0, 0, false), (manager.DynamicCount, manager.ShownCount, manager.IsContainsParentId(prop.ID)));
    }

    [Fact]
    public void The_Mayors_vase_floats_off_whenever_nobody_holds_it_and_what_takes_its_presenter_falls()
    {
        using var _ = yard.World.Enter();
        // The order matters. The vase goes first and gives its presenter back when it is removed,
        // so that the block can take it over; if the floating were left on that presenter, the
        // block would not come down.
        foreach (bool floats in (bool[])[true, false])
        {
            // Both are of stone, and so share their spare presenters.
            var info = yard.Find<IDatabaseManager>().GetInfo<PDOInfo>(floats ? "Prop/MayorsVase" : "Prop/AnchorBlock");
            var prop = new QuestPseudoDynamicObject(info, new(-70, 0, 50), Quaternion.Identity);
            manager.SetUpQuestPDO(prop);
            prop.TogglePDO(true);
            // The vase gets no push at all, so its rise to over 3 metres is its own. The block is
            // thrown upwards and must be on the ground again after 3 seconds.
            manager.Grab(prop.ID, Vector3.UnitY * (floats ? 0 : 4));
            yard.Run(3);
            Assert.True(floats ? prop.GetInstancePosition().Y > 3 : prop.GetInstancePosition().Y < 0.2f, $"It is at {prop.GetInstancePosition()}.");
            manager.RemoveQuestPDO(prop);
        }
    }

    /// <summary>Puts the hero at the wheel of a vehicle that looks along the x axis, and answers where it stands.</summary>
    private Vector3 Board(string vehicle)
    {
        // The yaw of 90 makes him look along the x axis, and the vehicle spawned 5 metres ahead
        // takes that heading. He is walked to it and gets in with E. The assertion stops the test
        // here if boarding fails, before the driving could mislead.
        yard.Put(-70, 0, 20, yaw: 90);
        yard.World.Commands.Run($"spawn Vehicle/{vehicle} 5");
        yard.Act("go vehicle 10");
        yard.Hold("E", 0.1);
        yard.Run(5);
        Assert.True(yard.Player.IsPlayerCarDrive());
        return yard.Player.GetPlayerTransform().Position;
    }

    /// <summary>
    /// Takes 5 seconds of game time in all, which count towards any cooldown. The far spot is out
    /// of sight of everything around the yard's usual place.
    /// </summary>
    private void Revisit()
    {
        yard.Put(85, 0, -85);
        yard.Run(2.5);
        yard.Put(-70, 0, 40);
        yard.Run(2.5);
    }

    private void Shoot(PseudoDynamicObject prop, float damage, DamageType type = DamageType.Bullet)
    {
        // The hit goes straight to the prop's receiver by its id, without gun or aim, so it can't
        // miss. It strikes the centre along +Z, and the hero's id marks him as the one who did it.
        // Some callers are inside World.Enter already, so the scopes nest.
        using var _ = yard.World.Enter();
        yard.Find<IUniversalDialer>().Dial<IHitReceiverManager>(prop.ID).Hit(new()
        {
            OwnerId = prop.ID, OtherId = yard.Player.GetPlayerID(), Damage = damage, DamageType = type, HitPos = prop.Centre,
            HitDir = Vector3.UnitZ,
        });
    }

    private void SetStanding(int copy, bool stands) => copies[copy] = stands;

    private void Place(params (string Kind, float X, float Z)[] things)
    {
        yard.Run(2);
        using (yard.World.Enter())
        {
            // The spread runs the whole Select before Take is called, so each copy is marked as
            // standing before the manager can change it.
            manager.Take([.. things.Select((thing, i) =>
            {
                copies[i] = true;
                return new PDOPlace(new("Prop/" + thing.Kind), Matrix4x4.CreateTranslation(thing.X, 0, thing.Z), new(SetStanding, i));
            })]);
        }
        // Tests use one index for both props and copies, so this relies on All keeping the order
        // in which the things were given.
        props = [.. manager.All];
        yard.Run(0.2);
        // Fails early if a thing was set down too far from the hero to be shown, or if something
        // else is on show.
        Assert.Equal(things.Length, manager.ShownCount);
    }
}
