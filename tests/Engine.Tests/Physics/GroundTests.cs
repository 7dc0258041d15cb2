using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

public class GroundTests
{
    [Fact]
    public void Nothing_falls_through_the_land_in_1500_drops()
    {
        using var test = new TestWorld();
        test.AddObject("Land").Add(new GroundCollider { Mesh = Meshes.Land(60, 30) });
        var boxes = new List<Body>();
        for (int wave = 0; wave < 3; wave++)
        {
            // In heaps, where the upper ones press the lower ones down.
            for (int i = 0; i < 500; i++)
            {
                int heap = i % 50, height = i / 50;
                boxes.Add(test.AddBox(new(heap % 10 * 5 - 22 + i % 3 * 0.1f, 4 + height * 0.6f + wave * 6, heap / 10 * 10 - 20), 0.4f));
            }
            test.Step(90);
        }
        foreach (var box in boxes)
        {
            var place = box.Transform.Position;
            float land = MathF.Sin(place.X * 0.2f) + MathF.Cos(place.Z * 0.15f);
            Assert.True(place.Y > land - 0.2f || MathF.Abs(place.X) > 30 || MathF.Abs(place.Z) > 30, $"{box} is at {place}, the land at {land}.");
        }
    }
}
