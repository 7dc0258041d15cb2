using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.WindrowField;

/// <summary>Models the windsock, which points into the wind, and a little upwards.</summary>
internal static class Windsock
{
    private const int Stripes = 5;
    private const float StripeLength = 1.9f, Mouth = 1.3f, Narrowing = 0.15f;

    public static void Draw(Draft at, SitePlan site)
    {
        at.Up(-1).Cylinder(Finish.Concrete, site.Width / 2, 1.25f);
        at.Lattice(Finish.Red, Vector3.Zero, new(0, site.Height / 2, 0), 1.3f, 0.9f);
        at.Lattice(Finish.White, new(0, site.Height / 2, 0), new(0, site.Height - 2, 0), 0.9f, 0.5f);
        at.Loose.Up(site.Height - 2).Cylinder(Finish.Steel, 0.12f, 4);
        at.Up(site.Height + 2.2f).Bulb(Finish.RedLight, size: 0.5f);
        foreach (var dash in at.Around(16, 9)) dash.OnGround.Up(-0.3f).Box(Finish.White, 2.2f, 0.42f, 0.6f);
        var orange = Finish.Paint(site.Paint);
        at.Up(site.Height).Turned(150).Moving("swivel", new(Vector3.UnitY, Seconds: 17, Swing: 50), swivel =>
        {
            swivel.Ahead(0.3f).Tipped(90).Hoop(Finish.Steel, Mouth, 0.14f);
            DrawStripe(swivel.Ahead(0.3f), orange, 0);
        });
    }

    /// <summary>One stripe of the sock. Each carries the next, which flutters a little faster.</summary>
    private static void DrawStripe(Draft at, Finish orange, int number)
    {
        var cloth = (number % 2 == 0 ? orange : Finish.White).Floodlit;
        Vector2 wide = new(Mouth - number * Narrowing, number == 0 ? 0 : -0.25f), narrow = new(wide.X - Narrowing + 0.03f, StripeLength);
        at.Tipped(90).Lathe(cloth, [wide, narrow, wide]);
        if (number + 1 == Stripes) return;
        var flutter = new EndlessTurn(number % 2 == 0 ? Vector3.UnitX : Vector3.UnitY, Seconds: 2.9f - number * 0.5f, Swing: 5);
        at.Ahead(StripeLength).Tipped(-8).Moving($"stripe {number + 1}", flutter, next => DrawStripe(next, orange, number + 1));
    }
}
