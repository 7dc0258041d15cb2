using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>A model of parked vehicle. From afar its collider is two boxes, the cabin on top of the body.</summary>
/// <param name="Model">Of the vehicle that can be driven.</param>
/// <param name="Body">Width, height and length in metres.</param>
/// <param name="Roof">Its height and its length.</param>
/// <param name="RoofBack">How far its middle lies behind that of the body.</param>
/// <param name="Paints">None: it keeps its livery.</param>
public sealed record ParkedKind(string Model, Vector3 Body, Vector2 Roof, float RoofBack, PaintColour[] Paints)
{
    /// <summary>Width of the cabin as a fraction of the car's.</summary>
    private const float CabinWidth = 0.8f;

    private static readonly PaintColour[] Cheerful = Parse("#7fb7be #d9a93c #b9402f #8fae86 #d98c80 #4a6f9e");
    private static readonly PaintColour[] Sensible = Parse("#a8392c #d8d0bc #4f7f74 #9aa5ab #3f5f8a #8a6a48 #e8e6df");
    private static readonly PaintColour[] Grave = Parse("#39465a #22262c #2f4a40 #6d7378 #4d2c2c #b8b4a8");
    private static readonly PaintColour[] Loud = Parse("#f26b1d #f2b01e #c22a24 #eceae2 #1e6aa8");
    private static readonly PaintColour[] Working = Parse("#eceae2 #eceae2 #d8a63c #b9c4c8 #9c4a32");
    private static readonly PaintColour[] Stately = Parse("#5e1a2e #1c2026 #22384f #ded6c0");
    private static readonly PaintColour[] Earthy = Parse("#6b7a45 #8c6e4f #9e3b2b #5d7480");
    private static readonly PaintColour[] Seaside = Parse("#39b5a8 #f2c14e #7fb2d6 #ee8a70");

    public static ParkedKind Drizzle { get; } = new("vehicles/sedan_a", new(1.68f, 0.97f, 3.75f), new(1.55f, 1.8f), 0.3f, Cheerful);
    public static ParkedKind Mist { get; } = new("vehicles/sedan_b", new(1.78f, 0.97f, 4.45f), new(1.5f, 2.1f), 0.35f, Sensible);
    public static ParkedKind Overcast { get; } = new("vehicles/sedan_c", new(1.84f, 0.97f, 5), new(1.5f, 2.4f), 0.4f, Grave);
    public static ParkedKind Cloudbank { get; } = new("vehicles/van", new(1.94f, 1.2f, 5.2f), new(2.2f, 3.9f), 0.65f, Working);
    public static ParkedKind Chandelier { get; } = new("vehicles/luxury_a", new(1.92f, 1.07f, 5.3f), new(1.65f, 2.3f), 0.55f, Stately);
    public static ParkedKind Squall { get; } = new("vehicles/coupe_a", new(1.9f, 0.9f, 4.2f), new(1.2f, 1.2f), 0.3f, Loud);
    public static ParkedKind Gale { get; } = new("vehicles/coupe_b", new(1.94f, 0.85f, 4.3f), new(1.38f, 1.6f), 0.2f, Loud);
    public static ParkedKind Ridge { get; } = new("vehicles/offroad", new(1.95f, 1.23f, 4.4f), new(1.9f, 2.85f), 0.7f, Earthy);
    public static ParkedKind Paddle { get; } = new("vehicles/beach_car", new(1.8f, 0.93f, 3.7f), new(1.78f, 2.1f), 0.45f, Seaside);
    public static ParkedKind Cab { get; } = new("vehicles/taxi", new(1.8f, 1.03f, 4.45f), new(1.66f, 2.3f), 0.4f, []);
    public static ParkedKind Constable { get; } = Rare("vehicles/police", new(1.78f, 0.97f, 4.45f), new(1.6f, 2.1f), 0.35f, []);
    public static ParkedKind Pursuit { get; } = Rare("vehicles/police2", new(1.9f, 0.95f, 4.7f), new(1.5f, 2), 0.3f, []);
    public static ParkedKind Ambulance { get; } = Rare("vehicles/ambulance", new(1.94f, 1.2f, 5.4f), new(2.35f, 4), 0.65f, []);
    public static ParkedKind Chopper { get; } = Rare("vehicles/moto_chopper", new(0.45f, 0.8f, 2.5f), new(1.3f, 0.3f), -0.4f, Stately);
    public static ParkedKind TrailBike { get; } = Rare("vehicles/moto_mountain", new(0.4f, 0.9f, 2.2f), new(1.2f, 0.3f), -0.4f, Loud);
    public static ParkedKind SportsBike { get; } = Rare("vehicles/moto_sport", new(0.45f, 0.85f, 2.05f), new(1, 0.4f), -0.5f, Loud);
    public static ParkedKind Bicycle { get; } = Rare("vehicles/bicycle", new(0.2f, 0.9f, 1.75f), new(1.1f, 0.2f), -0.35f, Cheerful);

    /// <summary>The model shown while it is parked: for common kinds a simpler one in a single mesh.</summary>
    public string StillModel { get; private init; } = Model.Replace("/", "/parked_");

    public (Vector3 Foot, Vector3 Size)[] Boxes { get; } = [(Vector3.Zero, Body), (new(0, 0, -RoofBack), new(Body.X * CabinWidth, Roof.X, Roof.Y))];

    private static ParkedKind Rare(string model, Vector3 body, Vector2 roof, float roofBack, PaintColour[] paints)
        => new(model, body, roof, roofBack, paints) { StillModel = model };

    private static PaintColour[] Parse(string paints) => [.. paints.Split(' ').Select(PaintColour.Parse)];
}
