using System.Numerics;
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
            for (int i = 0; i < boxes.Length; i++)
            {
                int heap = i % 30, height = i / 30;
                boxes[i] = test.AddBox(new(heap % 6 * 5 - 14 + i % 3 * 0.1f + wave, 4 + height * 0.5f, heap / 6 * 6 - 14 + wave), 0.4f);
                boxes[i].Velocity = new(0, -5 * wave, 0);
            }
            test.Step(60);
            foreach (var box in boxes)
            {
                var place = box.Transform.Position;
                float land = MathF.Sin(place.X * 0.2f) + MathF.Cos(place.Z * 0.15f);
                Assert.True(place.Y > land - 0.2f, $"{box} is at {place}, the land at {land}.");
                box.Object.IsActive = false;
            }
        }
    }

    [Fact]
    public void Whoever_leaves_the_world_is_put_back_where_he_stood()
    {
        using var test = new TestWorld();
        var floor = test.AddFloor();
        var box = test.AddBox(new(3, 0.5f, 4));
        test.Step(100);
        box.Transform.Position = new(500, 0, 0);
        test.Step(400);
        Building.Near(new(3, 0.5f, 4), box.Transform.Position, 0.1f);
        Assert.Contains(test.World.Log.Recent(), line => line.Text.Contains("fell out of the world"));

        // Whoever never stood anywhere comes down on the land, or stays out of the way where there is none.
        var newcomer = test.AddBox(new(-5, -150, 0));
        var stray = test.AddBox(new(500, -150, 0));
        test.Step(300);
        Building.Near(new(-5, 0.5f, 0), newcomer.Transform.Position, 0.1f);
        Assert.False(stray.IsEnabled);

        // Without its floor it would fall for ever.
        floor.Object.IsActive = false;
        test.Step(600);
        Assert.True(box.IsAsleep);
        Building.Near(new(3, 1.5f, 4), box.Transform.Position, 0.1f);
    }

    [Fact]
    public void A_tile_is_there_at_once_and_only_solid_where_it_has_to_be()
    {
        using var test = new TestWorld();
        var sleeper = test.AddBox(new(40, 0.5f, 40));
        sleeper.UsesGravity = false;
        test.Step(100);
        Assert.True(sleeper.IsAsleep);
        var tile = test.AddObject("Tile");
        var land = tile.Add(new GroundCollider { Mesh = Meshes.Flat(100, 100) });
        Assert.Equal(land, test.World.Physics.Ray(new(1, 9, 1), -Vector3.UnitY, 20, LayerMask.Everything).Collider);
        int SolidTriangles() => land.Solid!.ShapeCount;
        Assert.InRange(SolidTriangles(), 10, 50);

        var runner = test.AddBox(new(0, 0.5f, 0));
        runner.Object.Get<Collider>().Material = SurfaceMaterial.Smooth;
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
