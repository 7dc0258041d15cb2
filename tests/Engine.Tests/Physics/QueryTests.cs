/*
 * Checks rays, sweeps, overlaps and closest points against things whose places are known, and what
 * it costs to ask. Most tests ask right after a change without running a step, because queries
 * have to see the world as the game left it. The later ones let the world run and count the bytes
 * allocated on this thread, after enough rounds for buffers to have grown.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

public class QueryTests
{
    private static readonly LayerMask All = LayerMask.Everything;

    [Fact]
    public void A_ray_meets_what_it_should()
    {
        using var test = new TestWorld();
        var physics = test.World.Physics;
        var near = test.AddStanding(new(0, 0, 5), Vector3.One, "Near");
        var far = test.AddStanding(new(0, 0, 10), Vector3.One, "Far");
        var zone = test.AddStanding(new(0, 0, 3), Vector3.One, "Zone");
        zone.IsTrigger = true;
        near.Object.Layer = 3;

        // The direction is 7 long, yet the distance comes out in metres: the front of the near
        // block is at 5 - 0.5 = 4.5.
        var hit = physics.Ray(Vector3.Zero, new(0, 0, 7), 100, All);
        Assert.Equal((near, 4.5f), (hit.Collider, hit.Distance));
        Building.Near(new(0, 0, 4.5f), hit.Point);
        Building.Near(-Vector3.UnitZ, hit.Normal);
        Assert.Equal(far, physics.Ray(Vector3.Zero, Vector3.UnitZ, 100, ~LayerMask.Of(3)).Collider);
        Assert.Equal(far, physics.Ray(Vector3.Zero, Vector3.UnitZ, 100, new QueryFilter(All, Except: near.Object)).Collider);
        // The zone stands in front of both blocks but is a trigger, so it is met just when the
        // filter asks for triggers.
        Assert.Equal(zone, physics.Ray(Vector3.Zero, Vector3.UnitZ, 100, new QueryFilter(All, WithTriggers: true)).Collider);
        // A ray that begins inside a block passes out of it and meets the next one.
        Assert.Equal(far, physics.Ray(near.Transform.Position, Vector3.UnitZ, 100, All).Collider);
        // Four metres end short of the block at 4.5, and a direction without length leads nowhere;
        // both give an empty hit.
        Assert.Equal(default, physics.Ray(Vector3.Zero, Vector3.UnitZ, 4, All));
        Assert.Equal(default, physics.Ray(Vector3.Zero, Vector3.Zero, 100, All));

        // Three things lie on the ray but there is room for two, so the nearest two must be kept,
        // in order.
        var hits = new Hit[2];
        Assert.Equal(2, physics.RayAll(Vector3.Zero, Vector3.UnitZ, 100, new QueryFilter(All, WithTriggers: true), hits));
        Assert.Equal([zone, near], hits.Select(one => one.Collider!));
    }

    [Fact]
    public void A_ray_tells_what_the_ground_is_made_of()
    {
        using var test = new TestWorld();
        // Three strips side by side; the triangle without an area that comes first is left out.
        Vector3[] corners = [.. Enumerable.Range(0, 4).SelectMany(x => new Vector3[] { new(x, 0, 0), new(x, 0, 4) })];
        // Even corners are at z = 0 and odd ones at z = 4. The first triangle, 0 2 4, is a mere
        // line, and its Water has to go with it: if the substances were not moved up, the first
        // strip would tell Water instead of Grass.
        var mesh = new SolidMesh(corners, [0, 2, 4, 0, 1, 2, 2, 3, 4, 4, 5, 6], [Substance.Water, Substance.Grass, Substance.Sand, Substance.Metal]);
        var land = test.AddObject("Land");
        land.Transform.Position = new(10, 1, 0);
        land.Add(new GroundCollider { Mesh = mesh });
        var crate = test.AddObject("Crate");
        crate.Transform.Position = new(13.2f, 1, 1);
        crate.Add(new BoxCollider { Size = Vector3.One / 2, Substance = Substance.Wood });

        // The first three rays meet the strips at 0.2, 1.2 and 2.2 from the land's corner; the
        // fourth comes down on the crate.
        var found = Enumerable.Range(0, 4).Select(x => test.World.Physics.Ray(new(10.2f + x, 5, 1), -Vector3.UnitY, 10, All).Substance);
        Assert.Equal([Substance.Grass, Substance.Sand, Substance.Metal, Substance.Wood], found);
    }

    [Fact]
    public void Queries_see_at_once_what_the_game_did()
    {
        using var test = new TestWorld();
        var physics = test.World.Physics;
        var block = test.AddStanding(new(0, 0, 5), Vector3.One);
        var car = test.AddBox(new(5, 0, 5));
        car.IsKinematic = true;
        Collider? Ahead(float x) => physics.Ray(new(x, 0, 0), Vector3.UnitZ, 100, All).Collider;

        block.Transform.Position = new(20, 0, 5);
        car.Transform.Position = new(30, 0, 5);
        // The old places at 0 and 5 must be empty as well as the new ones filled.
        Assert.Equal([null, block, null, car.Object.Get<Collider>()], new[] { Ahead(0), Ahead(20), Ahead(5), Ahead(30) });
        ((BoxCollider)block).Size = new(10, 1, 1);
        // The wider block reaches from 15 to 25, so a ray at 24 meets it now.
        Assert.Equal(block, Ahead(24));
        block.Object.IsActive = false;
        Assert.Null(Ahead(20));
        block.Object.IsActive = true;
        Assert.Equal(block, Ahead(20));
        // Taking a parent keeps the block where it is in the world and makes it part of the car's
        // body. Moving the car by 100 then carries it from 20 to 120.
        block.Object.SetParent(car.Object);
        Assert.Equal(car, block.Body);
        car.Transform.Position += Vector3.UnitX * 100;
        Assert.Equal(block, Ahead(120));
        block.Object.Destroy();
        // Unlike switching off, destroying takes effect with the next step.
        test.Step();
        Assert.Null(Ahead(120));
    }

    /// <summary>
    /// Each shape reaches from 0 to 2 in height, so one set of numbers serves for them all. A
    /// capsule's height includes its round ends.
    /// </summary>
    public static TheoryData<string, Func<SceneObject, Collider>> Shapes => new()
    {
        { "box", thing => thing.Add(new BoxCollider { Size = new(1, 2, 1), Centre = new(0, 1, 0) }) },
        { "sphere", thing => thing.Add(new SphereCollider { Radius = 1, Centre = new(0, 1, 0) }) },
        { "capsule", thing => thing.Add(new CapsuleCollider { Radius = 0.5f, Height = 2, Centre = new(0, 1, 0) }) },
        { "capsule ahead", thing => thing.Add(new CapsuleCollider { Radius = 1, Height = 4, Direction = CapsuleDirection.Z, Centre = new(0, 1, 0) }) },
        { "mesh", thing => thing.Add(new MeshCollider { Mesh = Meshes.Box(new(0, 1, 0), new(1, 2, 1)) }) },
    };

    [Theory]
    [MemberData(nameof(Shapes))]
    public void Every_shape_is_where_it_was_put(string what, Func<SceneObject, Collider> shape)
    {
        using var test = new TestWorld();
        var physics = test.World.Physics;
        foreach (bool isBody in new[] { false, true })
        {
            var thing = test.AddObject(what);
            // The centre of mass lies off the origin, which must not shift where the shape is
            // found.
            if (isBody) thing.Add(new Body { UsesGravity = false, CentreOfMass = new(0, 0.3f, 0) });
            // Scaled by 2, the shape stands from 20 to 24.
            thing.Transform.Place(new(10, 20, 30), Rotations.Yaw(180), new(2));
            var collider = shape(thing);
            var above = physics.Ray(new(10, 40, 30), -Vector3.UnitY, 100, All);
            Assert.Equal(collider, above.Collider);
            Assert.Equal(24, above.Point.Y, 2);
            Building.Near(Vector3.UnitY, above.Normal);
            Assert.Equal(20, collider.Bounds.Min.Y, 1);
            Building.Near(new(10, 24, 30), collider.ClosestPoint(new(10, 29, 30)));

            Span<Collider> found = new Collider[4];
            // The probe's centre is half a metre above the top, so a radius of 0.6 touches and 0.4
            // does not.
            Assert.Equal(1, physics.Overlap(Probe.Sphere(new(10, 24.5f, 30), 0.6f), All, found));
            Assert.Equal(0, physics.Overlap(Probe.Sphere(new(10, 24.5f, 30), 0.4f), All, found));
            Assert.Equal(0.5f, physics.Closest(new(10, 24.5f, 30), 2, All).Distance, 2);
            // Put away, so that the body in the second round is not found together with the thing
            // from the first.
            thing.IsActive = false;
        }
    }

    /// <summary>
    /// The lowest point of each probe is at 9.5, so each has the same way to go to the floor.
    /// Turning the box about the upright axis does not change that.
    /// </summary>
    public static TheoryData<string, Probe> Probes => new()
    {
        { "sphere", Probe.Sphere(new(0, 10, 0), 0.5f) },
        { "capsule", Probe.Capsule(new(0, 10, 0), new(0, 11, 0), 0.5f) },
        { "box", Probe.Box(new(0, 10, 0), Vector3.One, Rotations.Yaw(30)) },
    };

    [Theory]
    [MemberData(nameof(Probes))]
    public void A_sweep_tells_where_it_stops_and_what_it_began_in(string what, Probe probe)
    {
        using var test = new TestWorld();
        var physics = test.World.Physics;
        var floor = test.AddFloor();
        var hit = physics.Sweep(probe, -Vector3.UnitY, 100, All);
        Assert.Equal(floor, hit.Collider);
        Assert.Equal(9.5f, hit.Distance, 2);
        Assert.Equal(0, hit.Point.Y, 2);
        Building.Near(Vector3.UnitY, hit.Normal);
        Assert.False(physics.Sweep(probe, Vector3.UnitY, 100, All).Found, what);

        // Fills the heights from 9.1 to 10.1, so the sweep begins inside it. SweepAll tells this
        // with a distance of 0 and a normal against the movement, and still goes on to the floor.
        var around = test.AddStanding(new(0, 9.6f, 0), Vector3.One, "Around");
        var hits = new Hit[5];
        Assert.Equal(2, physics.SweepAll(probe, -Vector3.UnitY, 100, All, hits));
        Assert.Equal((around, 0f), (hits[0].Collider, hits[0].Distance));
        Building.Near(Vector3.UnitY, hits[0].Normal);
        Assert.InRange(hits[0].Point.Y, 9.4f, 10.2f);
        Assert.Equal(floor, hits[1].Collider);
    }

    [Fact]
    public void Asking_and_resting_allocate_nothing()
    {
        using var test = new TestWorld();
        var physics = test.World.Physics;
        test.AddFloor();
        for (int i = 0; i < 50; i++) test.AddBox(new(i * 2 - 50, 0.5f, 0)).Object.Add<Listener>();
        Ragdoll.Build(test, new(0, 0.1f, 5));
        // Some of the boxes lie inside this trigger, so that lasting trigger contacts are measured
        // too.
        test.AddStanding(Vector3.Zero, new(10, 5, 10)).IsTrigger = true;
        var hits = new Hit[20];
        var colliders = new Collider[20];
        long before = 0;
        for (int round = 0; round < 300; round++)
        {
            // The first 200 rounds let things come to rest and buffers grow. From then on a
            // hundred rounds must not allocate a single byte.
            if (round == 200) before = GC.GetAllocatedBytesForCurrentThread();
            physics.Ray(new(-60, 0.5f, 0), Vector3.UnitX, 100, All);
            physics.RayAll(new(-60, 0.5f, 0), Vector3.UnitX, 100, All, hits);
            physics.Sweep(Probe.Sphere(new(-60, 1, 0), 0.5f), Vector3.UnitX, 100, All);
            physics.SweepAll(Probe.Box(new(-60, 1, 0), Vector3.One, Quaternion.Identity), Vector3.UnitX, 100, All, hits);
            physics.Overlap(Probe.Capsule(new(-30, 0, 0), new(30, 0, 0), 1), All, colliders);
            physics.Closest(new(0, 3, 0), 10, All);
            test.World.Frame(0.02);
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }

    [Fact]
    public void Blocks_that_come_and_go_are_solid_each_time_and_leave_little_garbage()
    {
        const int rounds = 40;
        using var test = new TestWorld();
        // The tops are at 0, and the box called ball rests on block 0, which stays while the
        // others change places every round.
        var blocks = Enumerable.Range(0, 50).Select(i => test.AddStanding(new(i * 3, -1, 0), new(2, 2, 2)).Object).ToArray();
        var ball = test.AddBox(new(0, 0.5f, 0));
        long before = 0;
        for (int round = 0; round < rounds; round++)
        {
            if (round == rounds / 2) before = GC.GetAllocatedBytesForCurrentThread();
            // Those that stay away leave their places to others.
            for (int i = 0; i < blocks.Length; i++) blocks[i].IsActive = (i + round) % 2 == 0 || i == 0;
            test.World.Frame(0.02);
        }
        // About half of the 50 blocks come back in a round, so the 20 measured rounds share their
        // bytes among 500 returns.
        long perBlock = (GC.GetAllocatedBytesForCurrentThread() - before) / (rounds / 2 * blocks.Length / 2);
        Assert.InRange(perBlock, 0, 400);

        test.World.Run(2);
        Building.Near(new(0, 0.5f, 0), ball.Transform.Position, 0.02f);
        // A ray finds a block exactly when it is active, so none that went left its shape behind
        // and none that came back lacks one.
        for (int i = 1; i < blocks.Length; i++)
            Assert.Equal(blocks[i].IsActive, test.World.Physics.Ray(blocks[i].Transform.Position + 5 * Vector3.UnitY, -Vector3.UnitY, 10, All).Found);
        // By now the box has long been resting, and it must still notice that its ground is gone.
        blocks[0].IsActive = false;
        test.World.Run(1);
        Assert.True(ball.Transform.Position.Y < -2, $"The box hangs at {ball.Transform.Position}.");
    }
}
