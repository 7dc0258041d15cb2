/*
 * Checks land made of triangles: that it holds what falls on it or is pressed into it, that new
 * land can take over the memory of destroyed land, that bodies which fall out of the world are
 * brought back, and that a big tile is solid just around the bodies on it. The land comes from
 * Meshes, whose height formula is repeated here to know where the ground should be. Queries and
 * the solver are checked apart, since a ray finds the whole tile while few of its triangles are
 * solid.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

public class GroundTests
{
    [Fact]
    public void Nothing_falls_through_the_land_in_1500_drops()
    {
        using var test = new TestWorld();
        test.AddObject("Land").Add(new GroundCollider { Mesh = Meshes.Land(60, 30) });
        for (int wave = 0; wave < 5; wave++)
        {
            // In heaps, where the upper ones press the lower ones down.
            var boxes = new Body[300];
            // Thirty heaps of ten, six to a row. Box 37 is in heap 7 at height 1, so in wave 0 it
            // starts at (-8.9, 4.5, -8). The wave shifts the heaps by a metre each time, so that
            // they meet other parts of the triangles.
            for (int i = 0; i < boxes.Length; i++)
            {
                int heap = i % 30, height = i / 30;
                boxes[i] = test.AddBox(new(heap % 6 * 5 - 14 + i % 3 * 0.1f + wave, 4 + height * 0.5f, heap / 6 * 6 - 14 + wave), 0.4f);
                // From 0 in the first wave to 20 m/s down in the last.
                boxes[i].Velocity = new(0, -5 * wave, 0);
            }
            test.Step(60);
            foreach (var box in boxes)
            {
                var place = box.Transform.Position;
                // The same formula as in Meshes.Land. The triangles are flat between their
                // corners, so the true ground differs a little from it; the 0.2 allowed below is
                // half a box.
                float land = MathF.Sin(place.X * 0.2f) + MathF.Cos(place.Z * 0.15f);
                Assert.True(place.Y > land - 0.2f, $"{box} is at {place}, the land at {land}.");
                box.Object.IsActive = false;
            }
        }
    }

    /// <summary>Close to the seam between two triangles nothing would hold who is pressed deeper into the land than he is away from it.</summary>
    [Theory]
    [InlineData(0.055f, 0.5f, 4)]
    [InlineData(0.3f, 1.8f, 80)]
    public void No_lorry_presses_who_lies_under_it_through_the_land(float radius, float height, float mass)
    {
        // The land is 140 m wide in 70 cells, so a cell is 2 m and the 12 m grid falls on cell
        // corners. The random shift of up to 2 m then spreads the hundred people over a whole
        // cell, near its seams and far from them.
        const int row = 10, apart = 12;
        using var test = new TestWorld();
        test.AddObject("Land").Add(new GroundCollider { Mesh = Meshes.Flat(row * apart + 20, 70) });
        // A fixed seed gives the same places in each run, so that a failure can be repeated.
        var random = new Random(1);
        var people = new Body[row * row];
        for (int i = 0; i < people.Length; i++)
        {
            var place = new Vector3(i % row - row / 2, 0, i / row - row / 2) * apart + new Vector3(random.NextSingle(), radius, random.NextSingle()) * 2;
            var person = test.AddObject("Person");
            // A quarter turn of pitch lays the capsule down. Its centre is two radii up, so it
            // starts one radius above the ground.
            person.Transform.Place(place, Quaternion.CreateFromYawPitchRoll(random.NextSingle() * 6, MathF.PI / 2, 0));
            person.Add(new CapsuleCollider { Radius = radius, Height = height });
            people[i] = person.Add(new Body { Mass = mass });
            // Lorries are 9 m long and neighbours shift by less than 2 m against each other, so on
            // a 12 m grid they stay clear and each comes down on its own person.
            test.AddBox(place + new Vector3(0, 3, 0), new Vector3(2.5f, 3, 9), 12000).Velocity = new(0, -5, 0);
        }
        test.Step(150);
        Assert.All(people, person => Assert.True(person.WorldCentreOfMass.Y > -0.5f, $"He is at {person.WorldCentreOfMass}."));
    }

    /// <summary>Each is so large that the next one gets its memory, and a little smaller, so that something of the old one is left behind its end.</summary>
    [Fact]
    public void Land_that_follows_other_land_is_as_solid_and_takes_over_its_memory()
    {
        using var test = new TestWorld();
        var physics = test.World.Physics;
        var lasting = test.AddObject("Lasting").Add(new MeshCollider { Mesh = Meshes.Land(60, 70) });
        // Spans 70 to 130 in x, clear of the land at the origin. It lives through all rounds, to
        // show that memory which is taken over was not still in use here.
        lasting.Transform.Position = new(100, 0, 0);
        var box = test.AddBox(new(1.3f, 6, 0.7f), 0.4f);
        SceneObject? land = null;
        long first = 0;
        for (int round = 0; round < 6; round++)
        {
            land?.Destroy();
            // Who met the old one still has it for a moment.
            var met = physics.Ray(new(3, 9, 3), -Vector3.UnitY, 20, LayerMask.Everything);
            // Destroyed land goes with the next frame, yet the hit that was found before must
            // still name its substance. In round 0 there is no land, so the ray misses, and such a
            // hit tells Stone too.
            test.World.Frame(0.02);
            Assert.False(physics.Ray(new(3, 9, 3), -Vector3.UnitY, 20, LayerMask.Everything).Found);
            Assert.Equal(Substance.Stone, met.Substance);

            // Measures the making of the mesh alone, and just what this thread allocates.
            long before = GC.GetAllocatedBytesForCurrentThread();
            var mesh = Meshes.Land(60, 70 - round);
            mesh.Complete();
            long taken = GC.GetAllocatedBytesForCurrentThread() - before;
            land = test.AddObject("Land");
            land.Add(new GroundCollider { Mesh = mesh, OwnsMesh = true });
            Assert.Equal((70 - round) * (70 - round) * 2, mesh.TriangleCount);
            // The ground here is about 1.25 high, so the box falls onto the new land afresh in
            // each round.
            box.Transform.Position = new(1.3f, 3, 0.7f);
            test.Step(100);
            Assert.InRange(box.Transform.Position.Y, HeightAt(box.Transform.Position), HeightAt(box.Transform.Position) + 0.5f);
            for (float x = -28; x < 29; x += 3.7f)
            for (float z = -28; z < 29; z += 3.7f)
            {
                // Samples 16 by 16 places, so that triangles left over from the larger land
                // before, or missing ones, would show as a wrong height.
                Assert.Equal(HeightAt(new(x, 0, z)), physics.Ray(new(x, 9, z), -Vector3.UnitY, 20, LayerMask.Everything).Point.Y, 0.05f);
                Assert.Equal(lasting, physics.Ray(new(x + 100, 9, z), -Vector3.UnitY, 20, LayerMask.Everything).Collider);
            }
            // The first mesh has nothing to take over and sets the measure. Each later one must
            // take at least 50 bytes a triangle less, which is 476,100 bytes for the 9522
            // triangles of round 1.
            if (round == 0) first = taken;
            else Assert.InRange(taken, 0, first - mesh.TriangleCount * 50);
        }

        static float HeightAt(Vector3 place) => MathF.Sin(place.X * 0.2f) + MathF.Cos(place.Z * 0.15f);
    }

    [Fact]
    public void Whoever_leaves_the_world_is_put_back_where_he_stood()
    {
        using var test = new TestWorld();
        var floor = test.AddFloor();
        var box = test.AddBox(new(3, 0.5f, 4));
        // It has to come to rest first, as that is the place it is brought back to.
        test.Step(100);
        box.Transform.Position = new(500, 0, 0);
        test.Step(400);
        Building.Near(new(3, 0.5f, 4), box.Transform.Position, 0.1f);
        Assert.Contains(test.World.Log.Recent(), line => line.Text.Contains("fell out of the world"));

        // Whoever never stood anywhere comes down on the land, or stays out of the way where there is none.
        var newcomer = test.AddBox(new(-5, -150, 0));
        // The floor reaches 50 m from the origin, so there is ground above the newcomer but none
        // above the stray, which is switched off instead.
        var stray = test.AddBox(new(500, -150, 0));
        test.Step(300);
        Building.Near(new(-5, 0.5f, 0), newcomer.Transform.Position, 0.1f);
        Assert.False(stray.IsEnabled);

        // Without its floor it would fall for ever.
        floor.Object.IsActive = false;
        test.Step(600);
        // With no ground left to come down on, it sleeps one metre above where it last stood.
        Assert.True(box.IsAsleep);
        Building.Near(new(3, 1.5f, 4), box.Transform.Position, 0.1f);
    }

    [Fact]
    public void A_tile_is_there_at_once_and_only_solid_where_it_has_to_be()
    {
        using var test = new TestWorld();
        var sleeper = test.AddBox(new(40, 0.5f, 40));
        // There is no ground yet, so without this it would fall instead of going to sleep.
        sleeper.UsesGravity = false;
        test.Step(100);
        Assert.True(sleeper.IsAsleep);
        var tile = test.AddObject("Tile");
        var land = tile.Add(new GroundCollider { Mesh = Meshes.Flat(100, 100) });
        Assert.Equal(land, test.World.Physics.Ray(new(1, 9, 1), -Vector3.UnitY, 20, LayerMask.Everything).Collider);
        int SolidTriangles() => land.Solid!.ShapeCount;
        // The tile has 20,000 triangles, and those under the sleeper are solid without a step
        // having been taken.
        Assert.InRange(SolidTriangles(), 10, 50);

        var runner = test.AddBox(new(0, 0.5f, 0));
        runner.Object.Get<Collider>().Material = SurfaceMaterial.Smooth;
        // Smooth and fast, so that it keeps reaching triangles which were not solid a moment
        // before. The count has to stay bounded too, so those behind it must be given up.
        runner.Velocity = new(40, 0, 0);
        test.Step(50);
        Assert.InRange(runner.Transform.Position.Y, 0.4f, 0.6f);
        Assert.InRange(SolidTriangles(), 20, 300);
        runner.Object.Destroy();
        test.Step(2);
        Assert.InRange(SolidTriangles(), 10, 50);
        tile.IsActive = false;
        Assert.False(test.World.Physics.Ray(new(1, 9, 1), -Vector3.UnitY, 20, LayerMask.Everything).Found);
    }
}
