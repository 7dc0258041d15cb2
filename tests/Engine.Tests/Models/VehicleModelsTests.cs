using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

public sealed class VehicleModelsTests
{
    /// <summary>Body, doors and wheels together up close; the closed body alone from further away.</summary>
    private static readonly int[] Triangles = [7000, 3000, 1000];

    private static readonly string[] Hinged = ["DoorFL", "DoorFR", "DoorRL", "DoorRR", "WheelFL", "WheelFR", "WheelRL", "WheelRR"];

    private readonly ContentFolder content = ContentFolder.Find();
    private readonly Log log = new();

    [Fact]
    public void Every_car_has_doors_wheels_and_glass_a_real_size_and_few_enough_triangles()
    {
        var library = new ModelLibrary(content, log);
        foreach (string path in Directory.GetFiles(content.PathOf("models/vehicles"), "*.glb"))
        {
            string name = Path.GetFileNameWithoutExtension(path);
            var car = library.Get("vehicles/" + name);
            var size = car.Bounds.Max - car.Bounds.Min;
            Assert.True(size.X is > 1.6f and < 2.4f && size.Y is > 1.3f and < 1.9f && size.Z is > 3.5f and < 5.5f, $"{name} measures {size}.");

            var body = Assert.Single(car.Parts, part => part.Name == "Body");
            Assert.Equal(Triangles.Length, body.Levels.Length);
            int[] counts = [.. body.Levels.Select(level => level.Indices.Length / 3)];
            counts[0] = car.Parts.Sum(part => part.Levels[0].Indices.Length / 3);
            for (int level = 0; level < Triangles.Length; level++)
                Assert.True(counts[level] <= Triangles[level], $"{name} has {counts[level]} triangles on level {level}.");

            Assert.Contains(car.Materials, material => material.Name == "Paint");
            Assert.Contains(car.Materials, material => material.Name == "Glass");
            // Those that only stand at the kerb are closed and in one piece.
            if (!name.StartsWith("parked_")) Assert.All(Hinged, part => Assert.True(car.FindNode(part) >= 0, $"{name} lacks {part}."));
        }
        Assert.Empty(log.Recent());
    }
}
