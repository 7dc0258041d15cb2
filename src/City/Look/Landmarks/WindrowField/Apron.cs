using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.WindrowField;

/// <summary>Models what stands on the airfield's apron: small aeroplanes on their stands, and behind them what loads and fuels them.</summary>
internal static class Apron
{
    /// <summary>Metres to the right of the middle: the line along which aeroplanes roll, and the road of those who load them.</summary>
    public const float Guide = 25, RoadFrom = -25.5f, RoadTo = -21;

    /// <summary>Half the size in metres of a place for stores.</summary>
    public const float HalfStore = 4.6f;

    private const int OnApron = 6, Masts = 5;
    private const float Aside = 11;

    private static readonly Finish Orange = Finish.Paint("#cf5f28"), Canvas = Finish.Paint("#4f6d84");
    private static readonly Finish Green = Finish.Light("#3fd07a"), BlueLight = Finish.Light("#5a82ff");

    /// <summary>The middles of the stands, in metres to the right and ahead.</summary>
    public static IEnumerable<(float Right, float Ahead)> Stands(SitePlan site)
    {
        for (int i = 0; i < OnApron; i++) yield return (i % 2 * 2 * Aside - Aside, ((OnApron - 1) / 2f - i) * site.Depth / (OnApron + 1));
    }

    /// <summary>The middles of the places for stores, in metres to the right and ahead.</summary>
    public static IReadOnlyList<(float Right, float Ahead)> Stores { get; } = [(-11, 43), (-11, -16), (-11, -71), (11, 28), (11, -28), (11, -90), (-11, 91)];

    public static void Draw(Draft at, SitePlan site)
    {
        foreach (var (i, (right, ahead)) in Stands(site).Index())
        {
            var stand = at.At(right, 0, ahead).OnGround.Turned(90);
            Aeroplanes.Draw(stand.Turned(i * 7 - 15), Finish.Flag(i % 3));
            DrawPowerCart(stand.At(3.4f, 0, -4.6f), new(-2.6f, 1, 4.2f));
            foreach (var side in stand.BothSides())
            {
                DrawCone(side.At(6.6f, 0, 1.2f));
                side.Loose.At(1.05f, 0, 0.45f).Box(Finish.Yellow, 0.4f, 0.16f, 0.16f);
            }
        }
        // They light the road at their feet, too, where people load.
        foreach (var mast in at.Right(-site.Width / 2 + 2).Turned(90).Row(Masts, site.Depth / Masts))
            mast.OnGround.LightMast(16, new(0, 0, 10), strength: 1.8f);
        DrawGroundLights(at, site);
        DrawStores(at);
        var behind = at.Right(RoadFrom - 3.5f);
        DrawTrain(behind.Ahead(-44).OnGround, 3);
        DrawTrain(behind.Ahead(16).OnGround.Turned(180), 2);
        DrawStairs(behind.Ahead(-22).OnGround.Turned(90));
        DrawStairs(behind.Ahead(-18.5f).OnGround.Turned(90));
        DrawBowser(behind.Ahead(44).OnGround);
        DrawBowser(behind.Ahead(-80).OnGround.Turned(180));
        foreach (var (first, count) in ((float, int)[])[(-70, 4), (-36, 2), (4, 2), (26, 3), (56, 4), (78, 3)])
            for (int i = 0; i < count; i++) DrawCargo(behind.Ahead(first + i * 2.3f).OnGround, (int)MathF.Abs(first) + i);
    }

    /// <summary>What waits between the stands for the next aeroplane, clear of the lines to them.</summary>
    private static void DrawStores(Draft at)
    {
        const int boxes = 6;
        foreach (var (x, z) in Stores)
        {
            var place = at.At(x, 0, z);
            foreach (float side in (float[])[-1, 1])
                foreach (float end in (float[])[-1, 1]) DrawCone(place.At(side * (HalfStore - 0.4f), 0, end * (HalfStore - 0.4f)).OnGround);
            switch ((int)MathF.Abs(z) % 3)
            {
                case 0:
                    for (int i = 0; i < boxes; i++) DrawCargo(place.At(i % 3 * 2.4f - 2.4f, 0, i / 3 * 2.3f - 1.2f).OnGround, i);
                    break;
                case 1:
                    DrawTrain(place.At(-1.8f, 0, 3).OnGround, 2);
                    DrawStairs(place.At(2, 0, 0.5f).OnGround.Turned(20));
                    break;
                default:
                    DrawBowser(place.Right(-1.6f).OnGround);
                    DrawPowerCart(place.At(2, 0, 1).OnGround, new(0.6f, 0, 2));
                    break;
            }
        }
    }

    /// <summary>Green lights in the line along which aeroplanes roll, and blue ones on both edges of the apron.</summary>
    private static void DrawGroundLights(Draft at, SitePlan site)
    {
        const float greenApart = 7, blueApart = 14;
        for (float z = -site.Depth / 2 + 2; z < site.Depth / 2; z += greenApart)
            at.Fine.At(Guide, 0, z).OnGround.Up(0.02f).Prism(Green, 6, 0.13f, 0.04f);
        foreach (float x in (float[])[0.7f - site.Width / 2, site.Width / 2 - 0.7f])
            for (float z = -site.Depth / 2 + 1; z < site.Depth / 2; z += blueApart)
            {
                var lamp = at.Fine.At(x, 0, z).OnGround;
                lamp.Prism(Finish.Yellow, 6, 0.07f, 0.28f);
                lamp.Up(0.28f).Prism(BlueLight, 6, 0.1f, 0.14f, taper: 0.6f);
            }
    }

    /// <summary>A metal box of freight with a net over its open side.</summary>
    private static void DrawCargo(Draft at, int number)
    {
        const float width = 2, height = 1.62f, depth = 1.9f;
        at.Box(Finish.Steel, width + 0.1f, 0.14f, depth + 0.1f);
        at.Up(0.14f).Box(number % 3 == 0 ? Canvas : Finish.Silver, width, height, depth);
        foreach (var (wall, length) in at.Fine.Up(0.14f).Walls(width, depth))
        {
            foreach (float x in (float[])[-length / 2, length / 2]) wall.Right(x).Post(Finish.Iron, 0.07f, height);
            wall.Up(height * 0.62f).Ahead(0.01f).Box(number % 2 == 0 ? Orange : Finish.Teal, length - 0.1f, 0.22f, 0.03f);
        }
    }

    /// <summary>A cart that gives an aeroplane power, with its cable.</summary>
    private static void DrawPowerCart(Draft at, Vector3 plug)
    {
        at.Up(0.3f).Box(Finish.Yellow, 1.1f, 0.85f, 1.7f);
        at.Fine.Up(0.55f).Box(Finish.Shadow, 1.12f, 0.3f, 1.1f);
        at.Fine.Tube(Finish.Shadow, [new(0, 0.5f, 0.85f), new(0.1f, 0.05f, 1.5f), plug with { Y = 0.05f }, plug], 0.06f);
        Wheels(at, 0.55f);
    }

    private static void DrawCone(Draft at)
    {
        at.Fine.Box(Finish.Shadow, 0.4f, 0.05f, 0.4f);
        at.Fine.Prism(Orange, 6, 0.15f, 0.6f, taper: 0.15f);
        at.Fine.Up(0.26f).Prism(Finish.White, 6, 0.11f, 0.12f, taper: 0.8f);
    }

    /// <summary>A tug with carts of luggage behind it.</summary>
    private static void DrawTrain(Draft at, int carts)
    {
        at.Up(0.3f).Box(Finish.Yellow, 1.3f, 0.6f, 2.4f);
        at.At(0, 0.9f, -0.5f).Box(Finish.Shadow, 1, 0.35f, 0.5f);
        at.Fine.At(0, 0.9f, 0.45f).Beam(Finish.Iron, Vector3.Zero, new(0, 0.5f, -0.3f), 0.06f);
        Wheels(at, 0.8f);
        for (int i = 1; i <= carts; i++)
        {
            var cart = at.Ahead(-0.4f - 2.9f * i);
            cart.Up(0.42f).Box(Finish.Steel, 1.4f, 0.12f, 2.2f);
            cart.Fine.At(0, 0.4f, 1.1f).Beam(Finish.Iron, Vector3.Zero, new(0, 0, 0.8f), 0.07f);
            Wheels(cart, 0.7f);
            for (int piece = 0; piece < 5; piece++)
            {
                var paint = ((piece + i) % 4) switch { 0 => Finish.Wood, 1 => Finish.Red, 2 => Finish.Teal, _ => Canvas };
                cart.Loose.At(piece % 2 * 0.62f - 0.31f, piece == 4 ? 0.98f : 0.54f, piece / 2 * 0.95f - 0.5f).Turned(piece * 9 - 14)
                    .Box(paint, 0.55f, 0.34f + piece % 3 * 0.06f, 0.8f);
            }
        }
    }

    /// <summary>A flight of steps on wheels.</summary>
    private static void DrawStairs(Draft at)
    {
        const float height = 1.8f, run = 2.6f;
        const int steps = 7;
        Vector2[] flank = [new(-run / 2, 0.3f), new(run / 2, 0.3f), new(run / 2, height), new(run / 2 - 0.7f, height), new(-run / 2, 0.45f)];
        at.Turned(90).Slab(Finish.White, flank, 1.1f, Finish.Steel);
        for (int i = 0; i < steps; i++)
            at.Fine.At(0, 0.45f + (height - 0.45f) * i / steps, run / 2 - (run - 0.7f) * (i + 0.5f) / steps).Box(Finish.Steel, 1.1f, 0.14f, 0.2f);
        foreach (var side in at.Fine.BothSides())
        {
            Vector3[] rail = [new(0.55f, 1.3f, run / 2), new(0.55f, height + 0.9f, -run / 2 + 0.7f), new(0.55f, height + 0.9f, -run / 2)];
            side.Tube(Orange, rail, 0.06f);
            foreach (var top in rail) side.Beam(Orange, top, top - new Vector3(0, 0.9f, 0), 0.05f);
        }
        Wheels(at, 0.8f);
    }

    /// <summary>A small tanker that brings fuel.</summary>
    private static void DrawBowser(Draft at)
    {
        at.Up(0.5f).Box(Finish.Iron, 1.9f, 0.25f, 5.4f);
        at.At(0, 0.7f, 1.9f).Box(Orange, 2, 1.5f, 1.5f, taper: 0.9f);
        at.Fine.At(0, 1.35f, 2.62f).Box(Finish.Shadow, 1.6f, 0.55f, 0.1f);
        at.At(0, 1.55f, -2.6f).Tipped(90).Stretched(1.1f, 1, 0.85f).Cylinder(Finish.White, 0.95f, 3.6f);
        foreach (float z in (float[])[-2.1f, -0.8f, 0.5f]) at.Fine.At(0, 1.55f, z).Tipped(90).Stretched(1.1f, 1, 0.85f).Hoop(Orange, 0.96f, 0.07f);
        Wheels(at.Stretched(1.15f, 1.4f, 1.4f), 1.2f);
    }

    private static void Wheels(Draft at, float apart)
    {
        foreach (var side in at.Loose.BothSides())
            foreach (float z in (float[])[-apart, apart]) side.At(0.5f, 0.28f, z).Rolled(90).Cylinder(Finish.Shadow, 0.28f, 0.2f);
    }
}
