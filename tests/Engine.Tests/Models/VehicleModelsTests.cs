using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;

namespace Halyard.Engine.Tests.Models;

public sealed class VehicleModelsTests
{
    /// <summary>Metres by which a model may differ from its stated size.</summary>
    private const float Leeway = 0.1f;

    private const string Car = "DoorFL DoorFR WheelFL WheelFR WheelRL WheelRR";
    private const string Motorbike = "Steering WheelF WheelR SeatF SeatR StandL StandR HandL HandR FootL FootR HeadLight TailLight BrakeLight Engine Exhaust";

    /// <summary>All parts together, from near to far.</summary>
    private static readonly int[] Triangles = [7000, 3000, 1000];

    private readonly Log log = new();
    private readonly ModelLibrary library;

    public VehicleModelsTests() => library = new(ContentFolder.Find(), log);

    /// <summary>File, width with mirrors, height, length, nodes.</summary>
    public static TheoryData<string, float, float, float, string> Vehicles => new()
    {
        { "sedan_a", 2.05f, 1.43f, 4.55f, Car },
        { "sedan_b", 2.05f, 1.47f, 4.72f, Car },
        { "sedan_c", 2.08f, 1.45f, 5.08f, Car },
        { "luxury_a", 2.13f, 1.5f, 5.3f, Car },
        { "moto_chopper", 0.81f, 1.42f, 2.58f, Motorbike },
        { "moto_mountain", 0.82f, 1.23f, 2.21f, Motorbike },
        { "moto_sport", 0.68f, 1.04f, 2.08f, Motorbike },
    };

    [Theory]
    [MemberData(nameof(Vehicles))]
    public void A_vehicle_has_its_size_its_nodes_and_few_enough_triangles(string name, float width, float height, float length, string nodes)
    {
        var vehicle = library.Get("vehicles/" + name);

        var size = vehicle.Bounds.Max - vehicle.Bounds.Min;
        var error = Vector3.Abs(size - new Vector3(width, height, length));
        Assert.True(error is { X: < Leeway, Y: < Leeway, Z: < Leeway }, $"It measures {size}.");
        Assert.All(nodes.Split(' '), node => Assert.True(vehicle.FindNode(node) >= 0, $"{node} is missing."));
        Assert.Contains(vehicle.Materials, material => material.PaintName != null);
        Assert.Equal(Triangles.Length, Assert.Single(vehicle.Parts, part => part.Name == "Body").Levels.Length);
        Assert.InRange(CountTriangles(vehicle, 0), 1, Triangles[0]);
        Assert.Empty(log.Recent());
    }

    /// <summary>A part without simpler forms is drawn in full at every distance.</summary>
    private static int CountTriangles(Model model, int level)
        => model.Parts.Sum(part => part.Levels[Math.Min(level, part.Levels.Length - 1)].Indices.Length / 3);
}
