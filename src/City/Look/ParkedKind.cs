using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>A model of car that stands about in the city. One runs into it as into two boxes, the cabin on top of the body.</summary>
/// <param name="Body">Width, height and length in metres.</param>
/// <param name="Roof">Its height and its length.</param>
/// <param name="RoofBack">How far its middle lies behind that of the body.</param>
/// <param name="Paints">None: it keeps its livery.</param>
internal sealed record ParkedKind(string Model, Vector3 Body, Vector2 Roof, float RoofBack, Colour[] Paints)
{
    /// <summary>Share of a car's width that its cabin has.</summary>
    private const float CabinWidth = 0.8f;

    private static readonly Colour[] Cheerful = Parse("#7fb7be #d9a93c #b9402f #8fae86 #d98c80 #4a6f9e");
    private static readonly Colour[] Sensible = Parse("#a8392c #d8d0bc #4f7f74 #9aa5ab #3f5f8a #8a6a48 #e8e6df");
    private static readonly Colour[] Grave = Parse("#39465a #22262c #2f4a40 #6d7378 #4d2c2c #b8b4a8");
    private static readonly Colour[] Loud = Parse("#f26b1d #f2b01e #c22a24 #eceae2 #1e6aa8");
    private static readonly Colour[] Working = Parse("#eceae2 #eceae2 #d8a63c #b9c4c8 #9c4a32");
    private static readonly Colour[] Stately = Parse("#5e1a2e #1c2026 #22384f #ded6c0");
    private static readonly Colour[] Earthy = Parse("#6b7a45 #8c6e4f #9e3b2b #5d7480");
    private static readonly Colour[] Seaside = Parse("#39b5a8 #f2c14e #7fb2d6 #ee8a70");

    public static ParkedKind Drizzle { get; } = new("vehicles/parked_sedan_a", new(1.68f, 0.97f, 3.75f), new(1.55f, 1.8f), 0.3f, Cheerful);
    public static ParkedKind Mist { get; } = new("vehicles/parked_sedan_b", new(1.78f, 0.97f, 4.45f), new(1.5f, 2.1f), 0.35f, Sensible);
    public static ParkedKind Overcast { get; } = new("vehicles/parked_sedan_c", new(1.84f, 0.97f, 5), new(1.5f, 2.4f), 0.4f, Grave);
    public static ParkedKind Cloudbank { get; } = new("vehicles/parked_van", new(1.94f, 1.2f, 5.2f), new(2.2f, 3.9f), 0.65f, Working);
    public static ParkedKind Chandelier { get; } = new("vehicles/parked_luxury_a", new(1.92f, 1.07f, 5.3f), new(1.65f, 2.3f), 0.55f, Stately);
    public static ParkedKind Squall { get; } = new("vehicles/parked_coupe_a", new(1.9f, 0.9f, 4.2f), new(1.2f, 1.2f), 0.3f, Loud);
    public static ParkedKind Gale { get; } = new("vehicles/parked_coupe_b", new(1.94f, 0.85f, 4.3f), new(1.38f, 1.6f), 0.2f, Loud);
    public static ParkedKind Ridge { get; } = new("vehicles/parked_offroad", new(1.95f, 1.23f, 4.4f), new(1.9f, 2.85f), 0.7f, Earthy);
    public static ParkedKind Paddle { get; } = new("vehicles/parked_beach_car", new(1.8f, 0.93f, 3.7f), new(1.78f, 2.1f), 0.45f, Seaside);
    public static ParkedKind Cab { get; } = new("vehicles/parked_taxi", new(1.8f, 1.03f, 4.45f), new(1.66f, 2.3f), 0.4f, []);

    public (Vector3 Foot, Vector3 Size)[] Boxes { get; } = [(Vector3.Zero, Body), (new(0, 0, -RoofBack), new(Body.X * CabinWidth, Roof.X, Roof.Y))];

    private static Colour[] Parse(string paints) => [.. paints.Split(' ').Select(Colour.Parse)];
}
