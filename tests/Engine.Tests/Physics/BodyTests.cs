/*
 * Tests rigid bodies against numbers that can be worked out by hand, and against situations that
 * are hard on a physics engine: slopes, lifts, thin walls, growing shapes and bodies nested in one
 * another. Each test builds its own TestWorld, adds boxes, floors and standing blocks with its
 * helpers, and advances it in steps of 0.02 s. Building.Near compares vectors within a tolerance.
 * Longer tests use random crashes with a fixed seed, so a failure comes back at the same crash and
 * step.
 */
using System.Numerics;
using System.Runtime.CompilerServices;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Engine.Scenes;
using Halyard.Engine.Time;

namespace Halyard.Engine.Tests.Physics;

public class BodyTests
{
    [Theory]
    [InlineData(ForceMode.Force, 0.1f)]
    [InlineData(ForceMode.Acceleration, 1)]
    [InlineData(ForceMode.Impulse, 5)]
    [InlineData(ForceMode.VelocityChange, 50)]
    public void Each_force_mode_gives_its_own_speed(ForceMode mode, float speed)
    {
        using var test = new TestWorld();
        test.World.Physics.Gravity = Vector3.Zero;
        var box = test.AddBox(Vector3.Zero);
        box.AngularDrag = 0;
        // The push beside the middle spins the box at up to 0.5 * 50 * 6 = 150 radians a second,
        // which the ordinary limit would cut off.
        box.SpinLimit = 1000;
        test.Step();
        box.Push(new(0, 0, 50), mode);
        test.Step();
        Building.Near(new(0, 0, speed), box.Velocity, speed / 1000);
        // A second step without a push shows that the first was used up and does not go on acting.
        test.Step();
        Building.Near(new(0, 0, speed), box.Velocity, speed / 1000);

        // At a point beside the middle the same push also turns the thing: a cube of 1 m has an inertia of mass / 6.
        box.PushAt(new(0, 0, 50), box.WorldCentreOfMass + new Vector3(0.5f, 0, 0), mode);
        test.Step();
        Building.Near(new(0, 0, 2 * speed), box.Velocity, speed / 100);
        // The lever (0.5, 0, 0) crossed with a push along +Z points to -Y, hence the sign. The
        // mass cancels out, which leaves 0.5 * speed * 6.
        Building.Near(new(0, -0.5f * speed * 6, 0), box.AngularVelocity, speed / 10);
    }

    [Fact]
    public void A_body_falls_slows_down_and_stops_where_it_is_told_to()
    {
        using var test = new TestWorld();
        var free = test.AddBox(new(0, 100, 0));
        var weightless = test.AddBox(new(5, 100, 0));
        weightless.UsesGravity = false;
        var braked = test.AddBox(new(10, 100, 0));
        braked.Drag = 1;
        var frozen = test.AddBox(new(15, 100, 0));
        frozen.Freeze = Freeze.PositionY | Freeze.RotationX | Freeze.RotationZ;
        frozen.Push(new(10, 10, 0), ForceMode.VelocityChange);
        frozen.Twist(new(1, 1, 1), ForceMode.VelocityChange);
        // One second. The free box reaches 9.81 m/s and falls about 4.9 m; with a drag of 1 the
        // speed is only 9.81 * (1 - 1/e), about 6.2.
        test.Step(50);
        Building.Near(new(0, -9.81f, 0), free.Velocity, 0.01f);
        Assert.InRange(free.Transform.Position.Y, 95, 95.2f);
        Assert.Equal(new(5, 100, 0), weightless.Transform.Position);
        Assert.InRange(braked.Velocity.Y, -6.4f, -6);
        Assert.Equal(100, frozen.Transform.Position.Y);
        // The push also had an upward part and the twist parts around X and Z; the frozen axes
        // swallow these and let the rest through. The wider tolerance below leaves room for
        // angular drag.
        Building.Near(new(10, 0, 0), frozen.Velocity);
        Building.Near(new(0, 1, 0), frozen.AngularVelocity, 0.06f);
    }

    [Fact]
    public void Spin_is_limited_and_shapes_decide_where_the_middle_is()
    {
        using var test = new TestWorld();
        test.World.Physics.Gravity = Vector3.Zero;
        var thing = test.AddObject();
        var body = thing.Add(new Body { Mass = 30 });
        var left = thing.AddChild("Left");
        left.Transform.LocalPosition = new(-1, 0, 0);
        left.Add(new BoxCollider());
        var right = thing.AddChild("Right");
        right.Transform.LocalPosition = new(3, 0, 0);
        right.Add(new BoxCollider());
        test.Step();
        // Two equal boxes at -1 and 3 have their common middle at 1, away from the object's own
        // origin.
        Building.Near(new(1, 0, 0), body.WorldCentreOfMass);

        body.Twist(new(0, 1000, 0), ForceMode.VelocityChange);
        // Held to the limit of 7, and readable without a step in between.
        Building.Near(new(0, 7, 0), body.AngularVelocity);
        // The point lies 2 m to the left of the middle, so a spin of 7 gives it 14 m/s along Z.
        Building.Near(new(0, 0, 14), body.VelocityAt(new(-1, 0, 0)), 0.1f);
        // Stopped before the next step, since a spin around a middle beside the origin would carry
        // the object away.
        body.AngularVelocity = Vector3.Zero;
        Assert.Equal(Vector3.Zero, thing.Transform.Position);

        // Without the right part the middle moves, the object does not.
        right.IsActive = false;
        Building.Near(new(-1, 0, 0), body.WorldCentreOfMass);
        // A middle that is set by hand takes precedence over the one found from the shapes.
        body.CentreOfMass = new(0, -0.5f, 0);
        Building.Near(new(0, -0.5f, 0), body.WorldCentreOfMass);
        test.Step();
        Assert.Equal(Vector3.Zero, thing.Transform.Position);
    }

    [Fact]
    public void A_thing_held_by_its_brakes_does_not_creep_down_a_slope()
    {
        using var test = new TestWorld();
        var slope = test.AddStanding(Vector3.Zero, new(50, 1, 50));
        slope.Transform.Rotation = Rotations.Euler(15, 0, 0);
        slope.Material = SurfaceMaterial.Smooth;
        // Box and slope are each half a metre from middle to face, and 1 / cos 15° is about 1.035,
        // so the box begins in contact with the slope.
        var car = test.AddBox(new(0, 1.03f, 0));
        car.Transform.Rotation = slope.Transform.Rotation;
        for (int i = 0; i < 200; i++)
        {
            car.Velocity = Vector3.Zero;
            // The velocity and the change still waiting to be applied are both cleared before each
            // step, as brakes would do.
            car.ComingVelocityChange = Vector3.Zero;
            test.Step();
        }
        Building.Near(new(0, 1.03f, 0), car.Transform.Position);
        // After four seconds at rest the body may be asleep, and then it would not slide. The
        // second that follows shows that only the brakes held it: 9.81 * sin 15° is about 2.5 m/s
        // down the slope, about 2.45 of it along Z.
        car.Wake();
        test.Step(50);
        Assert.InRange(car.Velocity.Z, 2.3f, 2.6f);
    }

    [Fact]
    public void A_lift_carries_who_stands_on_it_and_a_placed_thing_pushes_nobody()
    {
        using var test = new TestWorld();
        var lift = test.AddBox(Vector3.Zero, new Vector3(4, 0.2f, 4));
        lift.IsKinematic = true;
        var rider = test.AddBox(new(0, 0.62f, 0));
        // Lets the rider, placed slightly above the lift, settle on it before the ride.
        test.Step(100);
        for (int i = 1; i <= 100; i++)
        {
            // MovePosition gives the lift a velocity on its way to the target: 0.04 m and 0.02 m
            // in 0.02 s are 2 and 1 m/s. This is what takes the rider along.
            lift.MovePosition(new(i * 0.04f, i * 0.02f, 0));
            test.Step();
        }
        Building.Near(new(4, 2, 0), lift.Transform.Position, 0.0001f);
        Building.Near(new(2, 1, 0), lift.Velocity, 0.01f);
        Building.Near(new(4, 2.6f, 0), rider.Transform.Position, 0.3f);
        // Without a new target the lift has to stand still and lose its velocity, or the rider
        // could not fall asleep.
        test.Step(200);
        Assert.True(rider.IsAsleep);
        Assert.Equal(Vector3.Zero, lift.Velocity);
    }

    [Fact]
    public void What_the_game_moves_wakes_its_neighbours_and_is_shown_on_its_way()
    {
        using var test = new TestWorld();
        var table = test.AddStanding(new(0, 1, 0), new(2, 2, 2));
        var box = test.AddBox(new(0, 2.5f, 0));
        test.Step(200);
        Assert.True(box.IsAsleep);
        // The box itself is not touched. It has to be woken because what it lay on is gone, or it
        // would hang in the air.
        table.Transform.Position = new(50, 1, 0);
        test.World.Run(0.1, framesPerSecond: 100);
        Assert.False(box.IsAsleep);

        // Half way between two steps the picture is half way between their places.
        var before = box.Transform.Position;
        // Exactly one step, as the run before ended on a whole number of steps.
        test.World.Frame(0.02);
        var after = box.Transform.Position;
        // Half a step: no new step is due, so Position stays and only ShownPosition moves on.
        test.World.Frame(0.01);
        Assert.Equal(after, box.Transform.Position);
        Building.Near((before + after) / 2, box.Transform.ShownPosition, 0.0001f);

        // A jump is not shown as a flight.
        box.Transform.Position = new(0, 500, 0);
        Assert.Equal(box.Transform.Position, box.Transform.ShownPosition);
    }

    [Fact]
    public void A_tower_goes_along_with_its_tank_and_a_sleeper_stays_where_it_lies()
    {
        using var test = new TestWorld();
        test.AddFloor();
        var tank = test.AddBox(new(0, 0.5f, 0), new Vector3(2, 1, 3), 1000);
        var tower = tank.Object.AddChild("Tower");
        tower.Transform.LocalPosition = new(0, 2, 0);
        // A kinematic body below another body is carried along by it, unlike the crate below,
        // whose ordinary body goes its own way although it is a child of the tank as well.
        tower.Add(new Body { IsKinematic = true });
        tower.Add(new BoxCollider());
        var crate = tank.Object.AddChild("Crate");
        crate.Transform.Position = new(10, 0.5f, 0);
        crate.Add(new Body { Mass = 10 });
        crate.Add(new BoxCollider());
        test.Step(200);
        // Taken only after everything has settled, so that a later difference can only come from
        // the tank.
        var lying = crate.Transform.Position;
        tank.Push(new(0, 0, 5), ForceMode.VelocityChange);
        test.Step(20);
        Assert.True(tank.Transform.Position.Z > 0.2f);
        Building.Near(tank.Transform.ToWorld(new(0, 2, 0)), tower.Transform.Position, 0.0001f);
        Building.Near(lying, crate.Transform.Position, 0.0001f);
        // The ray asks the physics and not the transform: the tower's collider must have gone
        // along too, not just its picture.
        var above = test.World.Physics.Ray(tower.Transform.Position + new Vector3(0, 3, 0), -Vector3.UnitY, 10, LayerMask.Everything);
        Assert.Equal(tower, above.Collider?.Object);
    }

    [Fact]
    public void A_thing_in_the_hand_is_part_of_its_holder_until_it_is_let_go()
    {
        using var test = new TestWorld();
        test.World.Physics.Gravity = Vector3.Zero;
        var holder = test.AddBox(Vector3.Zero);
        var thing = holder.Object.AddChild("Thing");
        thing.Transform.LocalPosition = new(0, 0, 1);
        // With its own body switched off, the thing's collider counts as part of the nearest body
        // above it, the holder's.
        var own = thing.Add(new Body { IsEnabled = false });
        var shape = thing.Add(new BoxCollider { Size = new(0.5f) });
        holder.Velocity = new(0, 0, 2);
        test.Step(50);
        Assert.Equal(holder, shape.Body);
        Building.Near(new(0, 0, 3), thing.Transform.Position);
        // Half a step, so both are shown between two places. They have to be blended alike, or the
        // thing would tremble in the hand.
        test.World.Frame(0.01);
        Building.Near(holder.Transform.ShownPosition + Vector3.UnitZ, thing.Transform.ShownPosition, 0.0001f);

        holder.Velocity = Vector3.Zero;
        // Released first and then given its own body, so that the new velocity belongs to the
        // thing alone and the holder stays behind.
        thing.SetParent(null);
        own.IsEnabled = true;
        own.Velocity = new(0, 5, 0);
        test.Step(50);
        Assert.Equal(own, shape.Body);
        Building.Near(new(0, 5, 3), thing.Transform.Position, 0.05f);
        Building.Near(new(0, 0, 2), holder.Transform.Position, 0.05f);
    }

    [Fact]
    public void Values_that_are_no_numbers_are_refused_and_named()
    {
        using var test = new TestWorld();
        var box = test.AddBox(new(1, 2, 3));
        // Without gravity the box keeps exactly to its place, which the comparison with (1, 2, 3)
        // further down depends on.
        box.UsesGravity = false;
        test.Step();
        box.Velocity = new(float.NaN, 0, 0);
        Assert.Contains("Box", test.ExpectError("Velocity"));
        box.Push(new(0, float.PositiveInfinity, 0));
        test.ExpectError("Push");
        box.Transform.Position = new(float.PositiveInfinity);
        // A wrong place set on the transform is noticed only when the step takes it over; the body
        // then returns to its last good place. Wrong velocities and pushes are refused at once.
        test.Step();
        Assert.Contains("Box", test.ExpectError("stays where it was"));
        Assert.Equal(new(1, 2, 3), box.Transform.Position);
        ((BoxCollider)box.Object.Get<Collider>()).Size = new(1, float.NaN, 1);
        test.Step();
        test.ExpectError("shrinks to a point");
        // Ground is meant for things that stand still, so putting it on an object with a moving
        // body is reported.
        test.AddBox(new(9, 9, 9)).Object.Add(new GroundCollider { Mesh = Meshes.Flat(1, 1) });
        test.Step(2);
        test.ExpectError("land stands still");
    }

    /// <summary>The wall is a thin sheet, as those of houses are. Without a guard every 25th crash leads through it.</summary>
    [Theory]
    [InlineData(0.28f, 1.8f, 75)]
    [InlineData(0.47f, 3, 1200)]
    public void Of_hundreds_of_crashes_none_throws_somebody_through_the_wall_behind_him(float radius, float height, float mass)
    {
        const int crashes = 300, steps = 25;
        const float wall = 3;
        using var test = new TestWorld();
        test.AddFloor();
        // A single sheet of two triangles at z = 3, without any thickness that could stop a body
        // half way through.
        var front = new SolidMesh([new(-99, 0, wall), new(-99, 20, wall), new(99, 20, wall), new(99, 0, wall)], [0, 1, 2, 0, 2, 3]);
        test.AddObject("House").Add(new MeshCollider { Mesh = front });
        var person = test.AddObject("Person");
        var body = person.Add(new Body { Mass = mass, Freeze = Freeze.Rotation, StaysBeforeWalls = true });
        // The capsule's centre is half its height up, so the person's position is at the feet.
        var figure = person.Add(new CapsuleCollider { Centre = new(0, height / 2, 0), Radius = radius, Height = height });
        // He passes through the ivy on the wall, which must not hide that from him.
        var ivy = test.AddObject("Ivy").Add(new BoxCollider { Centre = new(0, 5, wall - 0.05f), Size = new(99, 10, 0.02f) });
        test.World.Physics.Ignore(ivy, figure);
        Body[] cars = [test.AddBox(new(50, 2, 0), new Vector3(2.5f, 3, 8), 9000), test.AddBox(new(60, 2, 0), new Vector3(2, 1.4f, 4.5f), 1500)];
        // Something often stands between him and the wall.
        Body[] between = [test.AddBox(new(70, 2, 0), new Vector3(0.5f, 1.9f, 0.2f), 30), test.AddBox(new(75, 2, 0), new Vector3(0.4f, 1.2f, 0.1f), 10)];
        var random = new Random(1);
        for (int crash = 0; crash < crashes; crash++)
        {
            // Leaves up to one metre between the capsule and the wall.
            person.Transform.Position = new(0, 0, wall - radius - random.NextSingle());
            foreach (var thing in between)
            {
                thing.Transform.Place(new(random.NextSingle() - 0.5f, 1, wall - 0.15f), Quaternion.Identity);
                (thing.Velocity, thing.AngularVelocity) = (Vector3.Zero, Vector3.Zero);
            }
            // The upper bound of Next is excluded: up to 5 m/s to either side and 0 to 8 m/s
            // towards the wall.
            body.Velocity = new(random.Next(-5, 6), 0, random.Next(0, 9));
            foreach (var car in cars)
            {
                var turn = Rotations.Yaw(random.Next(-80, 81));
                var way = Vector3.Transform(Vector3.UnitZ, turn);
                // Each car starts 6 to 9 m back along its own way, so that it heads straight for
                // the person at 10 to 40 m/s, from up to 80 degrees to either side.
                car.Transform.Place(person.Transform.Position.WithY(1.6f) - way * (6 + 3 * random.NextSingle()), turn);
                (car.Velocity, car.AngularVelocity) = (way * random.Next(10, 41), Vector3.Zero);
            }
            for (int step = 0; step < steps; step++)
            {
                test.Step();
                // Checked after each step and not just at the end, so that going through and
                // coming back counts as well.
                Assert.True(person.Transform.Position.Z < wall, $"Crash {crash}, step {step}: {person.Transform.Position}");
            }
        }
    }

    /// <summary>House walls are thin, and the solver pushes out to the far side whatever is more than half through one.</summary>
    [Fact]
    public void A_motorbike_in_the_corner_of_a_house_stays_outside_and_does_not_swing_round_in_a_step()
    {
        using var test = new TestWorld();
        test.AddFloor();
        // House lies in the plane z = 0 and Wing in the plane x = 0. They meet at the origin, and
        // outside is where both x and z are negative.
        test.AddObject("House").Add(new MeshCollider { Mesh = Sheet(new(-20, 0, 0), Vector3.Zero) });
        test.AddObject("Wing").Add(new MeshCollider { Mesh = Sheet(Vector3.Zero, new(0, 0, -20)) });
        var bike = test.AddObject("Bike").Add(new Body { Mass = 200, StaysBeforeWalls = true });
        bike.Object.Add(new BoxCollider { Size = new(0.5f, 1.2f, 2.2f), Centre = new(0, 0.6f, 0) });
        var random = new Random(1);
        float most = 0;
        for (int crash = 0; crash < 100; crash++)
        {
            // From 0, straight at the house, to 90 degrees, straight at the wing; anything in
            // between drives into the corner.
            var turn = Rotations.Yaw(random.Next(0, 91));
            var way = Vector3.Transform(Vector3.UnitZ, turn);
            bike.Transform.Place(new Vector3(-0.5f, 0.02f, -0.5f) - way * 2, turn);
            (bike.Velocity, bike.AngularVelocity) = (way * 14, new(0, random.Next(-7, 8), 0));
            for (int step = 0; step < 50; step++)
            {
                var before = bike.Transform.Rotation;
                // Keeps pressing the bike into the corner while the twist jerks it about, so that
                // it does not just bounce off once.
                bike.Push(way * 10, ForceMode.Acceleration);
                bike.Twist(new(0, random.Next(-99, 99), 0), ForceMode.Acceleration);
                test.Step();
                // The largest turn within a single step. A solver that frees the bike by flipping
                // it round would show up here.
                most = MathF.Max(most, Rotations.Angle(before, bike.Transform.Rotation));
                Assert.True(bike.WorldCentreOfMass is { X: < 0, Z: < 0 }, $"Crash {crash}, step {step}: {bike.WorldCentreOfMass}");
            }
        }
        // At a limit of 7 radians a second a step of 0.02 s allows about 8 degrees. The lower
        // bound makes sure that the bike turned at all.
        Assert.InRange(most, 1, float.RadiansToDegrees(bike.SpinLimit * Clock.Step) + 0.1f);

        static SolidMesh Sheet(Vector3 from, Vector3 to) => new([from, from.WithY(9), to.WithY(9), to], [0, 1, 2, 0, 2, 3]);
    }

    [Fact]
    public void A_thing_may_grow_while_it_lies_on_the_floor()
    {
        using var test = new TestWorld();
        test.AddFloor();
        var box = test.AddBox(new(0, 0.2f, 0));
        box.Transform.LocalScale = new(0.2f);
        for (int i = 0; i < 80; i++)
        {
            // 80 times 0.01 takes the edge from 0.2 to 1 m. Each time the box grows a little into
            // the floor and has to be lifted out gently.
            box.Transform.LocalScale += new Vector3(0.01f);
            test.Step();
        }
        test.Step(50);
        Assert.InRange(box.Transform.Position.Y, 0.48f, 0.52f);
        // Growing changes the shape but leaves the mass as it was set.
        Assert.Equal(10, box.Mass);
        Assert.True(Rotations.Angle(Quaternion.Identity, box.Transform.Rotation) < 1);
        Building.Near(new(1), box.Object.Get<Collider>().Bounds.Size, 0.05f);
    }

    [Fact]
    public void What_has_moved_touched_and_looked_around_does_not_stay_in_memory_after_its_scene()
    {
        using var test = new TestWorld();
        var things = Drop(test);
        // Replaces the scene by a new one of the same name; the frame after it carries out the
        // unloading before memory is collected.
        test.World.Scenes.Load("Test", LoadMode.Alone);
        test.World.Frame(0);
        GC.Collect();
        Assert.DoesNotContain(things, thing => thing.IsAlive);

        // In a method of its own, so that no variable of the test holds a thing.
        [MethodImpl(MethodImplOptions.NoInlining)]
        static WeakReference[] Drop(TestWorld test)
        {
            // Every other one lies on the ground.
            test.AddFloor();
            WeakReference[] things = [.. Enumerable.Range(0, 10).Select(i => new WeakReference(test.AddBox(new(3 * i, i % 2 == 0 ? 100 : 0.5f, 0))))];
            foreach (var thing in things) ((Body)thing.Target!).Object.Add(new Lookout()).Object.Add(new Listener());
            // Long enough for the falling ones to move, the lying ones to touch the ground and the
            // rays to be cast, so that each of these had a chance to keep a reference.
            test.Step(10);
            return things;
        }
    }

    /// <summary>To follow all whom a car has thrown along their way, past each triangle of the ground, makes a step ten times as long.</summary>
    [Fact]
    public void A_thrown_limb_is_followed_along_its_way_only_where_it_is_about_to_hit_a_wall()
    {
        using var test = new TestWorld();
        test.AddFloor();
        test.AddObject("Wall").Add(new BoxCollider { Size = new(10, 10, 0.1f), Centre = new(0, 5, 8) });
        var (stick, other) = (test.AddBox(new(0, 2, 0), 0.1f), test.AddBox(new(0, 2, -0.2f), 0.1f));
        // The anchor is half way between the two bodies, which are 0.2 m apart.
        stick.Object.Add(new BallJoint { Connected = other, Anchor = new(0, 0, -0.1f) });
        // At 20 m/s a body moves 0.4 m in a step, four times the thickness of the wall, so it
        // could jump across without being followed.
        stick.Velocity = other.Velocity = new(0, 0, 20);
        var followed = new List<bool>();
        for (int i = 0; i < 25; i++)
        {
            test.Step();
            followed.Add(stick.Solid.Rigid.EnableCcd);
        }
        // After 15 steps it has flown about 6 m and the wall is still nearly 2 m away. It arrives
        // around the 20th step, so the flag must be set by then.
        Assert.DoesNotContain(true, followed.Take(15));
        Assert.Contains(true, followed);
        Assert.InRange(stick.Transform.Position.Z, 0, 8);
    }

    private sealed class Lookout : Component
    {
        /// <summary>
        /// Hands its own object to the query as the exception, a reference that must not be kept
        /// once the ray has been cast.
        /// </summary>
        protected override void OnStep() => World.Physics.Ray(Transform.Position, Vector3.UnitX, 1, new(LayerMask.Everything, Except: Object));
    }
}
