/*
 * Drives a simulated yard by key presses and console commands and checks how the hero behaves
 * while he changes between robot, vehicle and monster. Most tests start in Wear, which builds a
 * yard and gives the form, go through Change, which presses E and waits for the wanted actor, and
 * then read speed, place, health, sounds or notices. No yard is shared: a test builds its own and
 * disposes of it at its end, so tests do not depend on their order. Within a test the order
 * matters, since keys set by Press stay down and health, water and built walls carry over to the
 * next step. Limits are ranges because the values come out of a running simulation.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Behaviour;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Seats;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Forms;

/// <summary>The hero as a robot, as the vehicle that it turns into, and as a monster, played by keys in the yard.</summary>
public class ShapeTests
{
    /// <summary>
    /// Both are compared with the text of yard.Actor. Car follows a rename of its class through
    /// nameof, whereas Robot is a plain literal that has to be changed by hand.
    /// </summary>
    private const string Robot = "DefaultTransformerActor", Car = nameof(CarPlayerActor);

    /// <summary>
    /// Each direction compares the speed just before the key with the speed on arrival. The car may
    /// gain up to 30 percent, as W+Shift stays down during the change, but the robot may gain
    /// hardly anything on the way back.
    /// </summary>
    [Fact]
    public void A_robot_who_runs_becomes_a_car_that_keeps_his_speed_and_back()
    {
        using var yard = Wear("Transformer");
        Assert.Equal((Robot, 340f), (yard.Actor, yard.Player.GetPlayerMaxHP()));
        yard.Press("W+Shift");
        yard.Run(1.5);
        float speed = yard.Speed;
        Change(yard, Car);
        Assert.InRange(yard.Speed, speed * 0.85f, speed * 1.3f);

        // Moves him to a free stretch first. The keys are still down, so the car drives for a
        // second and the speed is taken anew; the earlier value would say nothing about the way
        // back.
        yard.Put(-80, 0.1f, -85);
        yard.Run(1);
        speed = yard.Speed;
        Change(yard, Robot);
        Assert.InRange(yard.Speed, speed * 0.8f, speed * 1.05f);
        // He slides until he runs.
        yard.Run(3);
        Assert.InRange(yard.Speed, 3, 12);
    }

    [Fact]
    public void The_joints_of_a_robot_are_heard_while_he_walks_and_never_pile_up()
    {
        using var yard = Wear("Transformer");
        // Counts the voices that sound at this moment, so it has to be sampled during a run to
        // find a peak.
        int Working() => yard.World.Sound.Voices.Count(voice => voice.Clip.Name.Contains("robot_working", StringComparison.Ordinal));
        yard.Press("W+Shift");
        yard.Run(1);
        int most = 0;
        // Keeps the highest count of three seconds. At least 2 shows that the sounds overlap while
        // he runs, and at most 6 that old voices end before new ones heap up.
        yard.Run(3, () => most = Math.Max(most, Working()));
        Assert.InRange(most, 2, 6);
        yard.Press("W+Shift", areDown: false);
        // The voices get time to fade after the keys are released; the count is expected to be
        // zero only then.
        yard.Run(2.5);
        Assert.Equal(0, Working());
    }

    /// <summary>In kilometres an hour, for a hero without skill.</summary>
    [Theory]
    [InlineData("Transformer", 132)]
    [InlineData("TransformerMuscleCar", 140)]
    [InlineData("TransformerMoto", 157)]
    [InlineData("TransformerFireEngine", 105)]
    [InlineData("TransformerTank", 60)]
    [InlineData("TransformerSphere", 112)]
    [InlineData("TransformerAircraft", 255, 60)]
    public void Each_vehicle_is_as_fast_as_its_record_says(string form, float speed, int height = 0)
    {
        using var yard = Wear(form);
        // Presses the key without Change, because the forms lead to different actors and this test
        // is not told which one to wait for.
        yard.Hold("E", 0.1);
        yard.Run(2.5);
        yard.Press("W");
        float fastest = 0;
        // Gives the vehicle 300 steps of 0.1 s, thus 30 seconds, to reach its top speed.
        for (int i = 0; i < 300; i++)
        {
            // The factor 3.6 turns metres a second into kilometres an hour, the unit of the test
            // data.
            yard.Run(0.1, () => fastest = MathF.Max(fastest, yard.Speed * 3.6f));
            // Sets the vehicle back to Z -60 once it has passed Z 40, so that the yard does not
            // end before the top speed is reached. The peak lives in a variable, so a loss of
            // speed here does no harm. The aircraft, with height 60, returns to 60.1 m.
            if (yard.Place.Z > 40) yard.Do($"to 60 {height + 0.1f} -60 0");
        }
        // For a record of 132 this accepts 128.04 to 138.6.
        Assert.InRange(fastest, speed * 0.97f, speed * 1.05f);
    }

    [Fact]
    public void He_becomes_a_plane_in_the_middle_of_a_long_fall()
    {
        using var yard = Wear("TransformerAircraft");
        yard.Do("to 60 150 -60");
        yard.Run(1.5);
        // Makes sure that the change starts in free fall; without this the test could pass with a
        // start from the ground.
        Assert.Equal("FreeFallPlayerActor", yard.Actor);
        Change(yard, nameof(AircraftPlayerActor));
        yard.Run(2);
        // He began at 150 m. Losing no more than 50 m over the fall, the change and two further
        // seconds shows that the plane carries him.
        Assert.InRange(yard.Place.Y, 100, 150);
    }

    [Fact]
    public void Many_changes_leave_nothing_behind()
    {
        using var yard = Wear("Transformer");
        int objects = 0;
        // An even number of rounds ends on an odd index, so he is the robot at the end, just as he
        // was when the objects were first counted.
        for (int i = 0; i < 22; i++)
        {
            Change(yard, i % 2 == 0 ? Car : Robot);
            yard.Run(1.1);
            // Counts after the first full round trip, not before it, so that objects made once and
            // then kept for reuse are not taken for a leak.
            if (i == 1) objects = Count(yard);
        }
        Assert.Equal(objects, Count(yard));
    }

    /// <summary>
    /// The number is the distance from him to the near face of the wall: the test puts its centre
    /// 0.25 m further, which is half of its 0.5 m depth. The limit for this car therefore lies
    /// between 2.3 m and 2.7 m.
    /// </summary>
    [Theory]
    [InlineData(2.3f, false)]
    [InlineData(2.7f, true)]
    public void He_needs_room_for_his_car(float wall, bool mayChange)
    {
        using var yard = Wear("Transformer");
        yard.Build(yard.Place + new Vector3(0, 1, wall + 0.25f), new(6, 4, 0.5f));
        yard.Run(0.3);
        yard.Hold("E", 0.1);
        // Asks just whether he has left the robot, since a tenth of a second does not have to
        // bring him all the way to the car.
        Assert.Equal(mayChange, yard.Actor != Robot);
    }

    [Fact]
    public void He_can_not_stand_up_under_a_low_roof()
    {
        using var yard = Wear("Transformer");
        Change(yard, Car);
        // The underside hangs 2.5 m above him: 2.6 m to the centre less half of the 0.2 m
        // thickness.
        var roof = yard.Build(yard.Place + new Vector3(0, 2.6f, 0), new(8, 0.2f, 8));
        yard.Run(1.2);
        yard.Hold("E", 0.1);
        yard.Run(0.5);
        // Half a second after the press he is still the car, so the roof has held back the change
        // and not merely delayed its start.
        Assert.Equal(Car, yard.Actor);
        using (yard.World.Enter()) roof.Destroy();
        yard.Run(1);
        Change(yard, Robot);
    }

    [Fact]
    public void Below_a_sign_his_wish_to_stand_up_waits_until_he_has_passed_it()
    {
        using var yard = Wear("Transformer");
        Change(yard, Car);
        var sign = yard.Build(yard.Place + new Vector3(0, 2.6f, 0), new(8, 0.2f, 8));
        yard.Run(1.2);
        yard.Hold("E", 0.1);
        Assert.Equal(Car, yard.Actor);
        // The sign goes right after the press and no second press follows. If he stands up in the
        // next four seconds, it is because the first wish was kept.
        using (yard.World.Enter()) sign.Destroy();
        yard.Run(4);
        Assert.Equal(Robot, yard.Actor);
    }

    /// <summary>A quest that begins anew asks nobody whether there is room.</summary>
    [Fact]
    public void Who_must_stand_up_under_a_low_roof_does_so_behind_it()
    {
        using var yard = Wear("Transformer");
        Change(yard, Car);
        // Only 3 m deep along Z, so open ground begins 1.5 m before and behind him, near enough to
        // be moved to.
        yard.Build(yard.Place + new Vector3(0, 2.6f, 0), new(8, 0.4f, 3));
        yard.Run(0.2);
        // Calls the actor directly instead of pressing the key, so the check for room that holds
        // back a wish by key is not what decides here.
        using (yard.World.Enter()) yard.Actors.GetCurrentActor().OnQuestRestart();
        yard.Run(1);
        Assert.Equal(Robot, yard.Actor);
        // The top of the roof lies at about 2.8 m, so a height near zero shows that he was put on
        // the ground and not on the roof.
        Assert.InRange(yard.Place.Y, -0.05f, 0.1f);
    }

    /// <summary>As after a film that ended where a robot has no room.</summary>
    [Fact]
    public void A_robot_who_begins_to_walk_under_a_low_roof_does_so_behind_it()
    {
        using var yard = Wear("Transformer");
        var start = yard.Place;
        yard.Build(start + new Vector3(0, 2.6f, 0), new(8, 0.4f, 3));
        using (yard.World.Enter())
        {
            var feet = (DefaultPlayerActor)yard.Actors.GetCurrentActor();
            // Hands the walking actor over to itself, which makes it begin anew in the place where
            // it stands under the roof.
            feet.HandOver(feet);
        }
        yard.Run(0.5);
        // The roof ends 1.5 m from its middle, so 1.6 m is the least distance that brings him out
        // from under it.
        Assert.InRange(Vector3.Distance(start, yard.Place), 1.6f, 40);
        Assert.InRange(yard.Place.Y, -0.05f, 0.1f);
    }

    /// <summary>The nearest point of all hangs in the air.</summary>
    [Fact]
    public void Who_grows_below_a_wide_low_roof_comes_to_the_nearest_street_with_ground()
    {
        using var yard = new Yard();
        // Puts the plain hero under the roof before he is given the robot form, so that he grows
        // where there is no room. Wear would give the form first.
        yard.Put(60, 0.05f, -60);
        yard.Build(new(60, 2.6f, -60), new(12, 0.4f, 12));
        using (yard.World.Enter())
        {
            // The points lie 25 m, 8 m and 12 m from him. The one at 8 m is straight above him
            // with nothing below it to stand on, so the choice must fall on the one at Z -48,
            // which is also clear of the roof that reaches 6 m.
            yard.Find<IRoadManager>().GetGroundedVehicleMap().SetMap(
                new([new() { Point = new(60, 0, -35) }, new() { Point = new(60, 8, -60) }, new() { Point = new(60, 0, -48) }]), yard.World.Failures);
        }
        yard.World.Commands.Run("give ArchetypePack/Transformer");
        yard.Run(1.5);
        Assert.Equal(Robot, yard.Actor);
        Assert.InRange(Vector3.Distance(yard.Place, new(60, 0, -48)), 0, 0.2f);
    }

    /// <summary>Behind him the platform ends.</summary>
    [Fact]
    public void Who_grows_on_a_narrow_platform_under_a_low_roof_does_not_step_back_off_it()
    {
        using var yard = new Yard();
        // The platform's top is at 10 m and the roof's underside at 12.6 m, which leaves 2.6 m
        // between them. Both are 3 m wide, so a step of more than 1.5 m to get out from under the
        // roof would end in the air.
        yard.Build(new(60, 9.5f, -60), new(3, 1, 3));
        yard.Build(new(60, 12.8f, -60), new(3, 0.4f, 3));
        yard.Put(60, 10.05f, -60);
        yard.World.Commands.Run("give ArchetypePack/Transformer");
        yard.Run(1.5);
        Assert.Equal(Robot, yard.Actor);
        // A fall would bring him down to the yard, so a height close to 10 m shows that he stayed
        // on the platform.
        Assert.InRange(yard.Place.Y, 9.9f, 10.1f);
    }

    /// <summary>The first among its beams and chandeliers, the second between two legs of a table.</summary>
    [Theory]
    [InlineData("TransformerFireEngine", -2.25f, 0.4f, -17.2f)]
    [InlineData("TransformerHelicopter", 4, -0.3f, -4)]
    public void Who_takes_a_form_that_is_too_large_for_the_saloon_walks_about_in_it(string form, float x, float y, float z)
    {
        using var yard = Yard.Saloon();
        yard.Run(1);
        yard.Hold("Escape", 0.1);
        // Invariant keeps the decimal point, so that -2.25 reaches the command as written and not
        // with a comma on a machine with other settings.
        yard.Do(FormattableString.Invariant($"to {x} {y} {z} 90"));
        yard.Run(0.5);
        // The form is put on after he stands in the narrow spot, because growing there is what
        // might wedge him.
        yard.Do("wear Archetype/" + form);
        yard.Run(1);
        var start = yard.Place;
        yard.Hold("A", 1.5);
        // Walking 2 m in a second and a half shows that he is not stuck in the furniture.
        Assert.True(Vector3.Distance(start, yard.Place) > 2, $"From {start} to {yard.Place}");
    }

    [Fact]
    public void Below_a_low_roof_he_ducks_with_his_head_and_then_stands_up_again()
    {
        using var yard = Wear("Transformer");
        yard.Run(1);
        // Taken after a second of standing, as the measure for both the ducking and the rising.
        float upright = yard.Body.FindHead()!.Value.Y;
        // The underside is 2.7 m above his feet, which is low enough to make him bend and leaves
        // him standing where he is.
        var roof = yard.Build(yard.Place + new Vector3(0, 2.8f, 0), new(4, 0.2f, 4));
        yard.Run(1);
        Assert.InRange(upright - yard.Body.FindHead()!.Value.Y, 0.25f, 0.45f);
        roof.Destroy();
        yard.Run(1);
        Assert.Equal(upright, yard.Body.FindHead()!.Value.Y, 0.05f);
    }

    [Fact]
    public void The_longer_he_holds_the_key_the_higher_he_jumps_and_every_jump_stays_one()
    {
        using var yard = Wear("Transformer");
        float tap = Jump(yard, 0.05), half = Jump(yard, 0.5), full = Jump(yard, 2);
        // The longer holds are checked as a ratio to this tap. With a tap of 22 m/s, half a second
        // must give about 27.3 to 29.3 and a full hold about 35.6 to 38.7.
        Assert.InRange(tap, 21, 24);
        Assert.InRange(half / tap, 1.24f, 1.33f);
        Assert.InRange(full / tap, 1.62f, 1.76f);
        // Three landings, the highest jump among them, must not cost him any health.
        Assert.Equal(340, yard.Player.GetPlayerHP());
    }

    /// <summary>
    /// Below the limit a crash costs nothing, and above it the whole speed counts, not just the
    /// excess. For a car 13 gives 13 * 0.75 = 9.75 and 30 gives 22.5; for a ball 20 gives 20 * 0.5
    /// = 10, while 18 is still free.
    /// </summary>
    [Theory]
    [InlineData(12, 0)]
    [InlineData(13, 9.75f)]
    [InlineData(30, 22.5f)]
    [InlineData(18, 0, VehiclePrototype.Ball)]
    [InlineData(20, 10, VehiclePrototype.Ball)]
    public void Only_a_hard_crash_is_felt(float speed, float damage, VehiclePrototype shape = VehiclePrototype.Car)
        => Assert.Equal(damage, OwnShape.DamageOf(speed, shape));

    [Theory]
    [InlineData(11, 0, 0)]
    [InlineData(25, 5, 20)]
    public void He_feels_a_wall_only_at_speed(float speed, float least, float most)
    {
        using var yard = Wear("Transformer");
        Change(yard, Car);
        var body = ((CarPlayerActor)yard.Actors.GetCurrentActor()).Held!.Body;
        // The wall is 1 m thick with its centre 10 m ahead, so its near face is 9.5 m away.
        yard.Build(yard.Place + new Vector3(0, 1, 10), new(8, 4, 1));
        // Sets the speed on the body itself, so he meets the wall at about the wanted speed
        // without a run-up. The wall stands towards positive Z.
        body.Velocity = Vector3.UnitZ * speed;
        float lowest = 340;
        // Follows the lowest health rather than the last one, so that health which returns within
        // the run cannot hide the blow.
        yard.Run(1.5, () => lowest = MathF.Min(lowest, yard.Player.GetPlayerHP()));
        Assert.InRange(340 - lowest, least, most);
    }

    [Fact]
    public void A_car_that_he_is_has_his_health_and_he_comes_back_as_the_robot()
    {
        using var yard = Wear("Transformer");
        Change(yard, Car);
        // This reference is kept to the end, so the actor can still be asked about its vehicle
        // after his death.
        var driver = (IPlayerActorWithVehicle)yard.Actors.GetCurrentActor();
        Assert.Equal((340f, 340f), (driver.GetVehicleHP(), driver.GetVehicleMaxHP()));
        // A negative amount wounds him. The vehicle must then report 240 as well, because both
        // show one and the same health.
        yard.Player.HealPlayer(-100);
        Assert.Equal(240, driver.GetVehicleHP(), 0.5f);
        Assert.False(driver.CanRepairVehicle());
        // Nobody can pull him out of himself.
        Assert.Null(yard.Find<HeroCar>().Car);
        yard.Player.CallDie();
        // His death has to release the vehicle at once, before any time runs.
        Assert.False(driver.IsVehicleInited());
        // Long enough for him to die and return. He must come back as the robot with full health,
        // although he died as a car.
        yard.Run(12);
        Assert.Equal((Robot, 340f), (yard.Actor, yard.Player.GetPlayerHP()));
    }

    [Fact]
    public void The_wounds_of_a_robot_make_no_other_car_smoke()
    {
        using var yard = Wear("Transformer");
        Change(yard, Car);
        // Holds on to the vehicle he was, so that the test can see whether another driver gets it
        // after he has left it.
        var own = ((CarPlayerActor)yard.Actors.GetCurrentActor()).Held!;
        yard.Run(1.2);
        Change(yard, Robot);
        // Spawns civilian transformers 6 m apart, at X 40, 34, 28 and so on, until one of them
        // runs the vehicle he has left. Eight tries are the limit, and the assertion after the
        // loop tells when none of them took it.
        using (yard.World.Enter())
            for (int i = 0; i < 8 && !own.Presenter.IsRunning; i++)
                yard.Find<ITransformerManager>().SpawnTransformVehicle(new("Transformer/TransformerCivilian"), new(40 - i * 6, 0.3f, -40), Quaternion.Identity);
        Assert.True(own.Presenter.IsRunning, "Nobody else drives with what is left of his car.");
        // Wounds the robot by 300 of his 340. The reused car now belongs to someone else, so its
        // damage effect has to stay at None.
        yard.Player.HealPlayer(-300);
        Assert.Equal("None", own.DamageEffect);
    }

    [Theory]
    [InlineData("TransformerMuscleCar", Car)]
    [InlineData("TransformerMoto", Car)]
    [InlineData("TransformerFireEngine", Car)]
    [InlineData("TransformerTank", nameof(TankPlayerActor))]
    [InlineData("TransformerSphere", nameof(RoamingPlayerActor))]
    [InlineData("TransformerAircraft", nameof(AircraftPlayerActor))]
    [InlineData("TransformerHelicopter", nameof(HelicopterPlayerActor))]
    public void Each_robot_changes_moves_and_changes_back(string form, string vehicle)
    {
        using var yard = Wear(form);
        // Starts nearer to the edge than Wear does, which leaves 25 m more for the drive.
        yard.Put(60, 0.05f, -85);
        yard.Run(0.5);
        Change(yard, vehicle);
        yard.Run(1);
        var start = yard.Place;
        // The yard is too small for a longer flight.
        bool flies = vehicle == nameof(HelicopterPlayerActor);
        yard.Hold(flies ? "W+Space" : "W", flies ? 3.5 : 8);
        Assert.True(Vector3.Distance(start, yard.Place) > 60, $"{Vector3.Distance(start, yard.Place)} m");
        Change(yard, Robot);
        // Gives those who change back in the air or at full speed the time to land before the
        // ground is checked.
        yard.Run(4);
        Assert.True(yard.Actors.GetCurrentActor().IsOnGround());
    }

    [Fact]
    public void A_robot_who_folds_into_a_ball_stays_one()
    {
        using var yard = Wear("TransformerSphere");
        Change(yard, nameof(RoamingPlayerActor));
        var own = ((RoamingPlayerActor)yard.Actors.GetCurrentActor()).Held!;
        // Looks at the shape throughout the 0.8 s and not just at its end. The cast also fails the
        // test as soon as the model no longer has a ball for its vehicle parent.
        yard.Run(0.8, () => Assert.InRange(((BallVehicleParent)own.Model.VehicleParent!).HalfWidth, 1, 1.3f));
    }

    /// <summary>
    /// The numbers are the distance to the wall's face and half the width of the vehicle. The ball
    /// needs 1.2 m where there are 0.9 m, so its middle must come to X 59.7 or less; the car must
    /// come to 59.83 or less.
    /// </summary>
    [Theory]
    [InlineData("TransformerSphere", 0.9f, 1.2f, nameof(RoamingPlayerActor))]
    [InlineData("Transformer", 0.7f, 0.87f, Car)]
    public void Beside_a_wall_he_steps_aside_as_he_changes(string form, float metres, float halfWidth, string vehicle)
    {
        using var yard = Wear(form);
        yard.Put(60, 0.05f, -85);
        yard.Build(new(60 + metres + 0.5f, 2, -85), new(1, 4, 30));
        yard.Run(0.5);
        Change(yard, vehicle);
        yard.Run(0.5);
        // The lower bound of 59 keeps the step aside small: he may not be flung more than a metre
        // away.
        Assert.InRange(yard.Place.X, 59, 60 + metres - halfWidth);
        var place = yard.Place;
        yard.Run(1);
        // Once he has stepped aside he must rest; further drift would mean that the wall is still
        // pushing him.
        Assert.InRange(Vector3.Distance(place, yard.Place), 0, 0.15f);
    }

    /// <summary>The step away from the wall must not count as a drive to that side.</summary>
    [Theory]
    [InlineData(-1)]
    [InlineData(1)]
    public void The_view_stays_behind_who_changes_beside_a_wall(int side)
    {
        using var yard = Wear("Transformer");
        // The wall's face is 0.6 m from him, on the left or the right by the sign of side, which
        // forces a step away in both directions.
        yard.Build(yard.Place + new Vector3(side * 0.8f, 1.5f, 0), new(0.4f, 3, 30));
        Change(yard, Car);
        yard.Run(1);
        // Compares the headings of hero and camera by the turn between them, so that 359 and 1
        // degrees count as 2 apart. Six degrees are allowed.
        Assert.Equal(0, Numbers.TurnBetween(yard.Player.GetPlayerTransform().Euler.Y, yard.Eye.Transform.Euler.Y), 6f);
    }

    [Fact]
    public void A_running_robot_changes_as_soon_as_he_has_come_past_what_is_in_his_way()
    {
        using var yard = Wear("Transformer");
        yard.Press("W+Shift");
        yard.Run(1);
        // Two walls leave a lane 1.9 m wide, from 1 m behind him to 4 m ahead. The run carries him
        // out of it while the keys stay down.
        foreach (int side in (int[])[-1, 1]) yard.Build(yard.Place + new Vector3(side * 1.1f, 1.5f, 1.5f), new(0.3f, 3, 5));
        yard.Run(0.1);
        yard.Hold("E", 0.1);
        Assert.Equal(Robot, yard.Actor);
        yard.Run(2);
        // No second press was made, so the wish from inside the lane must have been kept until
        // there was room.
        Assert.Equal(Car, yard.Actor);
    }

    [Fact]
    public void Between_walls_a_robot_is_told_that_he_has_no_room_to_change()
    {
        using var yard = Wear("TransformerAircraft");
        yard.Put(60, 0.05f, -85);
        // With the other wall this leaves 3 m along Z, from -86.5 to -83.5, too little for the
        // plane.
        yard.Build(new(60, 2, -83), new(6, 4, 1));
        yard.Build(new(60, 2, -87), new(6, 4, 1));
        yard.Run(0.5);
        yard.Hold("E", 0.1);
        yard.Run(0.5);
        Assert.Equal((Robot, SituationType.Wedged), (yard.Actor, yard.Find<Notification>().Current));
        yard.Run(4);
        // The notice must go away by itself, though he still stands between the walls.
        Assert.Equal(SituationType.None, yard.Find<Notification>().Current);
    }

    [Fact]
    public void Deep_water_changes_only_in_deep_water_and_back_ashore()
    {
        using var yard = Wear("TransformerCoupe");
        yard.Hold("E", 0.1);
        yard.Run(2);
        // On dry land the press leaves him a robot and must give the reason, which here is
        // Stranded and not Wedged.
        Assert.Equal((Robot, SituationType.Stranded), (yard.Actor, yard.Find<Notification>().Current));
        yard.Run(2);
        Assert.Equal(SituationType.None, yard.Find<Notification>().Current);
        Flood(yard, 6);
        Change(yard, nameof(SubmarinePlayerActor));
        yard.Run(1.5);
        // The water ends at Z -30, so Z 0 is ashore. The submarine has to be out of the water
        // before it is asked to change back.
        yard.Put(60, 0.5f, 0);
        yard.Run(1);
        Change(yard, Robot);
    }

    [Fact]
    public void Deep_water_stays_in_it_if_he_changes_right_after_a_jump_from_the_sea_bed()
    {
        using var yard = Wear("TransformerCoupe");
        Flood(yard, 20);
        // Such a press lifts a robot of the same form more than 4 m out of water of this depth in
        // the test of the leap, so the change has real speed to take away.
        yard.Hold("Space", 1.3);
        yard.Run(0.05);
        float top = 0;
        yard.Hold("E", 0.1);
        yard.Run(4, () => top = MathF.Max(top, yard.Place.Y));
        Assert.Equal(nameof(SubmarinePlayerActor), yard.Actor);
        // The surface is at 20 m, so a higher peak would mean that the submarine had shot out of
        // the water.
        Assert.InRange(top, 0, 20);
    }

    /// <summary>
    /// With a bicycle at rest the key makes him ride it, and CarPlayerActor is then the actor. With
    /// one that rolls at 4 m/s the same key has to change his form.
    /// </summary>
    [Theory]
    [InlineData(4, "GiantMutantActor")]
    [InlineData(0, "CarPlayerActor")]
    public void A_bicycle_that_only_passes_does_not_keep_him_from_changing(float speed, string then)
    {
        using var yard = Wear("HumanMutant");
        yard.World.Commands.Run("spawn Vehicle/Bicycle/City 2");
        yard.Run(1);
        var bicycle = Assert.Single(yard.Find<VehicleDepot>().Shown.ToArray()).Body;
        using (yard.World.Enter()) bicycle.Velocity = bicycle.Transform.Forward * speed;
        // One frame passes between setting the speed and the press, so that the press meets a
        // bicycle that is already moving.
        yard.Frame();
        yard.Hold("E", 0.1);
        yard.Run(6);
        Assert.Equal(then, yard.Actor);
    }

    [Fact]
    public void Deep_water_changes_on_a_slope_of_the_sea_bed()
    {
        using var yard = Wear("TransformerCoupe");
        Flood(yard, 20);
        // Tilts a slab 60 m long by 18 degrees, so its ends lie about 9.3 m above and below its
        // middle and the slope stays under the surface at 20 m.
        yard.Build(new(60, 0, -60), new(30, 0.5f, 60)).Transform.Rotation = Rotations.Euler(-18, 0, 0);
        yard.Put(60, 1, -60);
        yard.Run(1.5);
        Change(yard, nameof(SubmarinePlayerActor));
    }

    [Fact]
    public void Whoever_changes_his_form_as_a_giant_has_something_to_fight_with()
    {
        using var yard = Wear("HumanMutant");
        Change(yard, "GiantMutantActor");
        // Gives another form while he is the giant, a shape that cannot shoot. An empty weapon
        // slot left over from it would show in the check that follows.
        yard.World.Commands.Run("give ArchetypePack/TransformerFireEngine");
        yard.Run(1);
        Assert.NotNull(yard.Find<IPlayerWeaponManager>().GetEquippedWeapon(ShotSlot.Shoot));
    }

    [Fact]
    public void A_man_becomes_a_monster_who_strikes_hard_and_cannot_shoot()
    {
        using var yard = Wear("HumanMutant");
        Change(yard, "GiantMutantActor");
        Assert.Equal((500f, 3f, false), (yard.Player.GetPlayerMaxHP(), yard.Player.GetModelHeight(), yard.Actors.CurrentActorCanShoot()));
        Change(yard, "DefaultPlayerActor");
        // The way back alters the shape only; the form that he wears stays the same, so he can
        // change again.
        Assert.Equal("Archetype/HumanMutant", yard.Player.GetArchetype().GetName());
    }

    /// <summary>One press is enough: the change follows as soon as his feet and fists are free.</summary>
    [Theory]
    [InlineData("GiantMutantActor", "Space")]
    [InlineData("GiantMutantActor", "MouseLeft")]
    [InlineData("ImpactLandingPlayerActor", "")]
    public void A_monster_finishes_his_leap_or_blow_and_then_becomes_a_man(string mode, string key)
    {
        using var yard = Wear("HumanMutant");
        Change(yard, "GiantMutantActor");
        yard.Run(1);
        if (key != "") yard.Hold(key, 0.2);
        else
        {
            yard.Do("up 20");
            // An empty key stands for a landing after a drop of 20 m. It is polled every 0.02 s
            // for up to 6 s of game time, so that the press comes while he is on the ground and
            // still in the landing.
            for (int i = 0; i < 300 && !(yard.Actor == mode && yard.Actors.GetCurrentActor().IsOnGround()); i++) yard.Run(0.02);
        }
        Assert.Equal(mode, yard.Actor);
        yard.Hold("E", 0.1);
        // The press must not cut the move short, so the transition may not have begun yet. It has
        // to follow within the next five seconds without another press.
        Assert.NotEqual("TransformerTransitionActor", yard.Actor);
        yard.Run(5);
        Assert.Equal("DefaultPlayerActor", yard.Actor);
    }

    [Fact]
    public void A_monster_who_falls_for_long_is_told_why_he_stays_one()
    {
        using var yard = Wear("HumanMutant");
        Change(yard, "GiantMutantActor");
        yard.Do("up 150");
        yard.Run(0.5);
        yard.Hold("E", 0.1);
        yard.Run(2.2);
        // The wish cannot wait for ever during a fall: under three seconds after the press he is
        // still the monster, and the notice must say why.
        Assert.Equal(("GiantMutantActor", SituationType.Wedged), (yard.Actor, yard.Find<Notification>().Current));
    }

    [Theory]
    [InlineData("1")]
    [InlineData("MouseLeft")]
    public void A_monster_carries_a_car_throws_it_and_calls_stones_out_of_the_ground(string toThrow)
    {
        using var yard = Wear("HumanMutant");
        Change(yard, "GiantMutantActor");
        yard.Run(1);
        yard.World.Commands.Run("spawn Vehicle/Car/SedanA 3");
        yard.Run(1);
        yard.Hold("1", 0.1);
        yard.Run(1.6);
        Assert.Equal("CarGrabbed", yard.Body.State().Name);
        // Index 1 of the position is the height, so 3 to 6 m means that the car is held up and
        // does not stand on the ground.
        Assert.InRange((double)yard.Find<ScriptHands>().TellSpawned()!["position"]![1]!, 3, 6);
        yard.Hold(toThrow, 0.1);
        yard.Run(1.6);
        // Passes if the car is no longer reported at all or if it lies more than 10 m off, since a
        // thrown car may be gone by then.
        Assert.True(yard.Find<ScriptHands>().TellSpawned() is not { } car || (double)car["distance"]! > 10);

        // Lets the throw end before stamina is read, so that the difference belongs to the stones
        // alone.
        yard.Run(3);
        float stamina = yard.Player.GetPlayerStamina();
        yard.Hold("2", 0.1);
        yard.Run(2);
        Assert.InRange(stamina - yard.Player.GetPlayerStamina(), 30, 36);
    }

    [Fact]
    public void A_pause_in_the_middle_of_a_change_holds_its_sound()
    {
        using var yard = Wear("HumanMutant");
        yard.Hold("E", 0.1);
        yard.Run(0.5);
        Assert.True(IsHeard());
        yard.Hold("Escape", 0.05);
        yard.Run(0.5);
        // The pause has to stop the clock and silence the voice together.
        Assert.Equal((0f, false), ((float)yard.World.Clock.Scale, IsHeard()));
        yard.Hold("Escape", 0.05);
        yard.Run(0.3);
        Assert.True(IsHeard());
        // Waits by hand because Change would press E again, and this change is already under way.
        for (int i = 0; i < 60 && yard.Actor != "GiantMutantActor"; i++) yard.Run(0.05);
        Assert.Equal("GiantMutantActor", yard.Actor);

        bool IsHeard() => yard.World.Sound.Voices.Any(voice => voice.Clip.Name.StartsWith("transformation/", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("TransformerFireEngine", SituationType.EngineDrowned)]
    [InlineData("TransformerTank", SituationType.Rusting)]
    public void Who_becomes_a_car_in_the_water_is_told_that_its_engine_has_drowned(string form, SituationType notice)
    {
        using var yard = Wear(form);
        Flood(yard, 3);
        yard.Hold("E", 0.1);
        yard.Run(3);
        Assert.Equal(notice, yard.Find<Notification>().Current);
        // The strip shows one notice. Where it tells of rust, the drowned engine must be told
        // among the urgent messages; where it tells of the engine itself, the urgent messages must
        // not repeat it.
        Assert.Equal(notice == SituationType.Rusting, yard.UrgentMessages.Shown.Any(message => message.Text.Contains("drowned", StringComparison.Ordinal)));
        Change(yard, Robot);
        yard.Run(0.1);
        Assert.NotEqual(SituationType.EngineDrowned, yard.Find<Notification>().Current);
    }

    /// <summary>However he turns, his crosshair lies some steps off.</summary>
    [Theory]
    [InlineData("TransformerFireEngine", 0)]
    [InlineData("TransformerSphere", 0)]
    [InlineData("TransformerFireEngine", 120)]
    public void A_robot_who_looks_down_shoots_whoever_strikes_his_feet(string form, float turn)
    {
        using var yard = Wear(form);
        // His health is frozen so that the gangster's blows cannot end the test before the
        // gangster falls.
        yard.World.Commands.Run("freeze health on");
        yard.World.Commands.Run("spawn NPC/StreetGangster1 2");
        yard.Look(turn, -90, 0.5);
        yard.Run(1);
        yard.Hold("MouseLeft", 5);
        // Passes if the gangster is no longer reported or has no health left, as a dead one may be
        // cleared away.
        Assert.True(yard.World.Report.Take()["spawned"] is not { } gangster || (double)gangster["health"]! <= 0);
    }

    /// <summary>Large as they are, their arms reach the car that they stand before, also its long side from the middle.</summary>
    [Theory]
    [InlineData("HumanMutant", "GiantMutantActor")]
    [InlineData("Transformer", Robot)]
    public void Who_is_large_dents_a_car_with_his_fists_and_throws_it_aside_in_a_sprint(string form, string shape)
    {
        using var yard = Wear(form);
        // The Transformer form already stands there as the robot; a change would turn him into the
        // car.
        if (yard.Actor != shape) Change(yard, shape);
        // Steps through the weapons with Q, at most five times, until the fist is in hand. The
        // pause lets each switch finish before the next look.
        for (int i = 0; i < 5 && !InHand().EndsWith("Fist", StringComparison.Ordinal); i++)
        {
            yard.Hold("Q", 0.1);
            yard.Run(0.8);
        }
        Assert.EndsWith("Fist", InHand());
        yard.World.Commands.Run("spawn Vehicle/Car/Van 4.5");
        yard.Run(0.5);
        float whole = Health();
        for (int i = 0; i < 3; i++)
        {
            yard.Hold("MouseLeft", 0.1);
            yard.Run(1.5);
        }
        // Three blows must take at least 30 together. The van stands 4.5 m off, so this also tests
        // the reach.
        Assert.InRange(Health(), 0, whole - 30);

        float start = yard.Place.Z;
        yard.Press("W+Shift");
        yard.Run(3);
        // The van is in his way, so he gets 20 m further only if he pushes it aside.
        Assert.True(yard.Place.Z > start + 20, $"{yard.Place.Z - start} m");

        float Health() => (float)(double)yard.World.Report.Take()["spawned"]!["health"]!;

        string InHand() => (string)yard.World.Report.Take()["hero"]!["weapon"]!["key"]!;
    }

    /// <summary>His arm needs a second and a half to come up. Glow and hum tell that it does, and a tap counts.</summary>
    [Theory]
    [InlineData("Transformer", "Pistol")]
    [InlineData("TransformerMoto", "Minigun")]
    public void A_robot_who_taps_the_trigger_is_heard_to_take_aim_and_fires_once(string form, string weapon)
    {
        using var yard = Wear(form);
        for (int i = 0; i < 5 && !InHand().EndsWith(weapon, StringComparison.Ordinal); i++)
        {
            yard.Hold("Q", 0.1);
            yard.Run(0.8);
        }
        Assert.EndsWith(weapon, InHand());
        // Waits until the weapon is quiet after the switching, so that the sound and the shots
        // counted below come from the tap.
        yard.Run(4);
        int shots = 0;
        yard.Find<IPlayerWeaponManager>().AddListener<PlayerAttackEvent>(_ => shots++, EventContextType.Scene);
        yard.Hold("MouseLeft", 0.1);
        yard.Run(0.9);
        // One second after the press the arm is still coming up: no shot yet, but the spin is
        // heard. Two seconds later there must be exactly one shot and silence.
        Assert.Equal((0, true), (shots, IsHeard()));
        yard.Run(2);
        Assert.Equal((1, false), (shots, IsHeard()));

        bool IsHeard() => yard.World.Sound.Voices.Any(voice => voice.Clip.Name.Contains("spin", StringComparison.OrdinalIgnoreCase));
        string InHand() => yard.Find<IPlayerWeaponManager>().GetEquippedWeapon(ShotSlot.Shoot)?.ToString() ?? "";
    }

    [Fact]
    public void Who_dies_between_two_shapes_falls()
    {
        using var yard = Wear("HumanMutant");
        yard.Hold("E", 0.1);
        // Stops in the middle of the change, when he is neither man nor monster, before he is
        // killed.
        yard.Run(0.8);
        yard.Player.CallDie();
        yard.Run(0.2);
        Assert.Equal("RagdollPlayerActor", yard.Actor);
    }

    [Theory]
    [InlineData("Transformer", 20, 340)]
    [InlineData("HumanMutant", 20, 500)]
    [InlineData("HumanMutant", 71, 500)]
    [InlineData("HumanMutant", 105, 500)]
    [InlineData("HumanMutant", 156, 500)]
    [InlineData("HumanMutant", 190, 500)]
    public void Who_drops_from_a_roof_strikes_the_ground_unhurt(string form, int height, float health)
    {
        using var yard = Wear(form);
        if (form == "HumanMutant") Change(yard, "GiantMutantActor");
        yard.Do($"up {height}");
        bool strikes = false;
        // The landing is a passing state, so it is watched for during the whole fall and not
        // looked up at the end.
        yard.Run(8, () => strikes |= yard.Actor == "ImpactLandingPlayerActor");
        Assert.Equal((true, health), (strikes, yard.Player.GetPlayerHP()));
        Assert.EndsWith(form == "Transformer" ? Robot : "GiantMutantActor", yard.Actor);
    }

    [Theory]
    [InlineData("Transformer", true)]
    [InlineData("TransformerCoupe", false)]
    public void A_robot_walks_on_the_sea_bed_rusts_there_unless_he_is_made_for_it_and_leaps_out_of_the_water(string form, bool rusts)
    {
        const float depth = 20;
        using var yard = Wear(form);
        float health = yard.Player.GetPlayerHP();
        Flood(yard, depth);

        yard.Hold("W", 2);
        // He starts at Z -60, so he must have walked 2 to 10 m along the bottom in two seconds.
        Assert.InRange(yard.Place.Z, -58, -50);
        float top = 0;
        yard.Hold("Space", 1.3);
        yard.Run(3, () => top = MathF.Max(top, yard.Place.Y));
        // Depth is also the height of the surface, so he must rise above 24 m.
        Assert.True(top > depth + 4, $"{top} m");
        yard.Run(5);
        Assert.Equal((Robot, rusts), (yard.Actor, yard.Player.GetPlayerHP() < health));

        // He was out of the water for less time than the strip keeps quiet after a notice.
        Assert.Equal(rusts ? SituationType.Rusting : SituationType.None, yard.Find<Notification>().Current);
    }

    [Fact]
    public void Whoever_is_slowed_is_not_freed_by_shallow_water()
    {
        using var yard = Wear("Default");
        float ashore = Walk();
        Flood(yard, 0.9f);
        // Both walks carry the same slowing, so the ratio shows the water alone. It must slow him
        // further; if water lifted the slowing, the ratio would come out too high.
        Assert.InRange(Walk() / ashore, 0.3f, 0.85f);

        float Walk()
        {
            float fastest = 0;
            yard.Hold("W", 1.5, () =>
            {
                // Renewed throughout the walk, so that it cannot run out before the top speed is
                // read.
                yard.Player.SetSlowing(0.5f);
                fastest = MathF.Max(fastest, yard.Speed);
            });
            return fastest;
        }
    }

    /// <summary>A robot counts as a car.</summary>
    [Theory]
    [InlineData("Transformer", Robot, true)]
    [InlineData("HumanMutant", "GiantMutantActor", false)]
    public void Only_a_robot_commits_a_crime_by_bumping_into_a_police_car(string form, string shape, bool isCrime)
    {
        using var yard = Wear(form);
        if (yard.Actor != shape) Change(yard, shape);
        using (yard.World.Enter())
        {
            var depot = yard.Find<VehicleDepot>();
            // Stands 6 m ahead and turned by 90 degrees, so that he walks into its side.
            var car = depot.Create(depot.Database.GetInfo<VehicleInfo>("Vehicle/Car/Police/Police"), yard.Place + new Vector3(0, 0.1f, 6), Rotations.Yaw(90));
            car.NPCs.Add(SitPosition.Driver, yard.Find<INPCManager>().CreateStatus("NPC/Police1Weak"));
            yard.Find<ISmartCarManager>().AddVehicleControl(car);
            // Without a behaviour of its own the police car stays put, and the bump is his doing.
            yard.Find<ISmartCarManager>().SetCarBehaviour(car.VehicleID, CarBehaviourType.None);
        }
        yard.Hold("W", 3);
        Assert.Equal(isCrime, yard.Find<IPoliceManager>().CurrentCriminalPoints() > 0);
    }

    /// <summary>Also between two shapes, and at the wheel that he is.</summary>
    [Theory]
    [InlineData("Transformer", 0.8, "HumanMutant", "DefaultPlayerActor")]
    [InlineData("Transformer", 4, "TransformerTank", Robot)]
    [InlineData("HumanMutant", 4, "Transformer", Robot)]
    public void Who_puts_on_another_form_goes_on_in_it(string worn, double after, string next, string expected)
    {
        // The delay chooses the moment: 0.8 s falls between two shapes, and after 4 s he has
        // arrived in the other one.
        using var yard = Wear(worn);
        yard.Hold("E", 0.1);
        yard.Run(after);
        yard.World.Commands.Run("give ArchetypePack/" + next);
        yard.Run(1);
        Assert.Equal((expected, "Archetype/" + next), (yard.Actor, yard.Player.GetArchetype().GetName()));
        yard.Hold("E", 0.1);
        yard.Run(4);
        // The new form must also answer to the key, which shows that nothing of the interrupted
        // change still blocks him.
        Assert.NotEqual(expected, yard.Actor);
    }

    [Fact]
    public void A_blast_does_not_fell_a_falling_robot()
    {
        using var yard = Wear("Transformer");
        yard.Do("up 150");
        yard.Run(2);
        Assert.Equal("FreeFallPlayerActor", yard.Actor);
        using (yard.World.Enter()) yard.Player.Explode(yard.Player.GetPlayerID(), 0, yard.Place, Vector3.UnitX, 5, DamageType.Explosion, 20, default, default);
        yard.Run(0.1);
        Assert.Equal("FreeFallPlayerActor", yard.Actor);
    }

    [Fact]
    public void A_shot_at_the_car_that_he_is_hurts_him_but_strikes_no_flesh()
    {
        using var yard = Wear("Transformer");
        Change(yard, Car);
        var car = ((CarPlayerActor)yard.Actors.GetCurrentActor()).Held!;
        using (yard.World.Enter())
            ((CarPlayerActor)yard.Actors.GetCurrentActor()).Hit(VehicleUtils.PlainHit(car.ID, 0, 40, DamageType.Bullet, yard.Place, Vector3.UnitX));
        Assert.True(yard.Player.GetPlayerHP() < 340);
        // He loses health as if hit himself, but the sound must not be that of a struck body,
        // since the bullet meets a car.
        Assert.DoesNotContain(yard.World.Sound.Voices, voice => voice.Clip.Name.StartsWith("hit/bullet/body", StringComparison.Ordinal));
    }

    /// <summary>Also in shapes that shrug off a blast while he only drives them.</summary>
    [Theory]
    [InlineData("TransformerTank", nameof(TankPlayerActor))]
    [InlineData("TransformerAircraft", nameof(AircraftPlayerActor))]
    [InlineData("TransformerCoupe", nameof(SubmarinePlayerActor))]
    public void A_blast_hurts_him_in_every_shape(string form, string vehicle)
    {
        using var yard = Wear(form);
        // The submarine form changes only in deep water, so the flood must come before the change.
        if (vehicle == nameof(SubmarinePlayerActor)) Flood(yard, 20);
        Change(yard, vehicle);
        var actor = (DrivingActor)yard.Actors.GetCurrentActor();
        float health = yard.Player.GetPlayerHP();
        using (yard.World.Enter())
            actor.Explode(actor.Held!.ID, -1, yard.Place, Vector3.UnitX, 40, DamageType.Explosion, 0, ForceMode.Impulse, HitCondition.None);
        // The blast carries 40. He must lose at least 1 and no more than that, so that the damage
        // is neither ignored nor counted twice.
        Assert.InRange(yard.Player.GetPlayerHP(), health - 40, health - 1);
    }

    [Theory]
    [InlineData("TransformerSphere", nameof(RoamingPlayerActor), StatTypes.CarBallFormAcceleration)]
    [InlineData("TransformerHelicopter", nameof(HelicopterPlayerActor), StatTypes.HelicopterAcceleration)]
    [InlineData("TransformerCoupe", nameof(SubmarinePlayerActor), StatTypes.SharkFormAcceleration)]
    public void Who_has_learned_to_speed_up_does_so_sooner(string form, string vehicle, string skill)
    {
        // Compares two fresh yards, so that neither speed nor skills pass from one run to the
        // other. Five levels must make him 10 to 50 percent faster after one second.
        Assert.InRange(SpeedSoon(levels: 5) / SpeedSoon(levels: 0), 1.1f, 1.5f);

        float SpeedSoon(int levels)
        {
            using var yard = Wear(form);
            if (vehicle == nameof(SubmarinePlayerActor)) Flood(yard, 20);
            // Puts on the levels one after another from 1 upwards; with zero levels the loop does
            // nothing and gives the base for comparison.
            for (int level = 1; level <= levels; level++) yard.Do($"wear {skill}/lvl{level}");
            Change(yard, vehicle);
            yard.Run(2);
            yard.Hold("W", 1);
            return yard.Speed;
        }
    }

    /// <summary>
    /// Gives the form first and places him afterwards, then lets him settle for half a second.
    /// Tests that need him to grow in a certain spot build their own yard instead. The caller owns
    /// the yard and must dispose of it.
    /// </summary>
    private static Yard Wear(string form)
    {
        var yard = new Yard();
        yard.World.Commands.Run("give ArchetypePack/" + form);
        yard.Put(60, 0.05f, -60);
        yard.Run(0.5);
        return yard;
    }

    private static void Flood(Yard yard, float depth)
    {
        using (yard.World.Enter())
        {
            // The centre lies at half the depth, so the water reaches from height 0 up to depth.
            // It covers X 30 to 90 and Z -90 to -30, around the place where Wear puts him.
            var sea = yard.World.Scenes.Active.AddObject("Sea").Add(new WaterBounds { Center = new(60, depth / 2, -60), Size = new(60, depth, 60) });
            yard.Find<IWaterManager>().AddBounds(sea);
        }
        // Robots notice it within a moment.
        yard.Run(0.2);
    }

    /// <summary>By the key, and until he has arrived.</summary>
    private static void Change(Yard yard, string into)
    {
        yard.Hold("E", 0.1);
        // Waits up to 60 steps of 0.05 s, thus 3 seconds, and stops at the first step in which he
        // has arrived, so that speed and place can be read right then.
        for (int i = 0; i < 60 && yard.Actor != into; i++) yard.Run(0.05);
        Assert.Equal(into, yard.Actor);
    }

    /// <summary>Answers his fastest way up, in metres a second.</summary>
    private static float Jump(Yard yard, double seconds)
    {
        float fastest = 0;
        // He must stay on the ground as long as the key is held: the jump comes with the release,
        // and the time held decides its force.
        yard.Hold("Space", seconds, () => Assert.True(yard.Actors.GetCurrentActor().IsOnGround()));
        yard.Run(3, () =>
        {
            fastest = MathF.Max(fastest, yard.Actors.GetPlayerVelocity().Y);
            Assert.Equal(Robot, yard.Actor);
        });
        // Fails if he is still in the air after three seconds, as the next jump has to start from
        // the ground.
        Assert.True(yard.Actors.GetCurrentActor().IsOnGround());
        return fastest;
    }

    private static int Count(Yard yard) => (int)yard.World.Report.Take("counts")["counts"]!["objects"]!;
}
