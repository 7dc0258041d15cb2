using System.Numerics;
using Halyard.City.Look.Structures;
using Halyard.City.Plan;

namespace Halyard.City.Look.Landmarks.LongSands;

/// <summary>Models the big wheel on the head of Half Pier, which turns all day.</summary>
internal static class BigWheel
{
    private const int Spokes = 18;
    private const float SecondsForTurn = 150, HalfGauge = 1.9f, GondolaDrop = 3.2f, Straddle = 13;

    /// <summary>Size in metres of the head of the pier, which arrives from ahead.</summary>
    private const float HeadWidth = 36, HeadDepth = 20;

    public static void Draw(Draft site, SitePlan plan)
    {
        var head = site.At(site.NearestDeck(Vector3.Zero)).Ahead(-HeadDepth / 2);
        float radius = plan.Width / 2 - 2, axle = radius + GondolaDrop + 3;
        var white = Finish.Paint(plan.Paint).Floodlit;
        DrawHead(head);
        foreach (var front in head.Around(2))
        {
            foreach (var side in front.BothSides()) side.Lattice(white, new(Straddle, 0, 6.5f), new(0, axle, HalfGauge + 1.6f), 1.7f, 1);
            front.At(0, axle, HalfGauge + 2.3f).Decal(Finish.Light("#f0a030"), Outlines.Circle(2.2f));
            front.At(0, 7, 6.3f).Board(Finish.Red, Finish.WarmLight, plan.Name, 1.7f);
            front.Beam(white, new(-Straddle * 0.78f, 7.6f, 5.9f), new(Straddle * 0.78f, 7.6f, 5.9f), 0.7f);
        }
        head.At(0, axle, -HalfGauge - 2.3f).Tipped(90).Cylinder(Finish.Red, 1.2f, 2 * HalfGauge + 4.6f);
        head.Up(axle).Moving("wheel", new(Vector3.UnitZ, SecondsForTurn), wheel => DrawWheel(wheel, white, radius));
    }

    /// <summary>The half of the pier that is not paid for: piles, a few beams, and then only piles.</summary>
    public static void DrawUnpaidHalf(Draft at, SitePlan site)
    {
        const int pairs = 11, withBeams = 4;
        float spacing = site.Depth / pairs;
        for (int i = 1; i < pairs; i++)
        {
            var pair = at.Ahead(site.Depth / 2 - i * spacing);
            float height = site.Height - Math.Max(0, i - withBeams) * 0.5f;
            foreach (var side in pair.BothSides())
            {
                side.Right(site.Width / 2).Pile(height);
                if (i <= withBeams) side.Beam(Finish.Wood, new(site.Width / 2, height, 0), new(site.Width / 2, height, spacing), 0.4f);
            }
            if (i <= withBeams + 1) pair.Beam(Finish.Wood, new(-site.Width / 2, height - 0.4f, 0), new(site.Width / 2, height - 0.4f, 0), 0.4f);
            if (i == pairs - 1) pair.At(site.Width / 2, height + 0.1f, 0).Lantern(Finish.RedLight);
        }
    }

    private static void DrawHead(Draft head)
    {
        const float x = HeadWidth / 2 - 0.15f, z = HeadDepth / 2 - 0.15f;
        head.Up(-0.5f).Box(Finish.White, HeadWidth, 0.48f, HeadDepth, top: Finish.DarkWood);
        head.Boardwalk(HeadWidth, HeadDepth);
        foreach (var row in head.Up(-0.5f).Row(7, (HeadWidth - 2) / 6))
            foreach (var pile in row.Turned(90).Row(3, HeadDepth / 2 - 1)) pile.Pile(0);
        foreach (var side in head.BothSides())
        {
            side.Railing(Finish.White, new(3, 0, z), new(x, 0, z), new(x, 0, -z), new(0, 0, -z));
            foreach (int end in (int[])[-1, 1]) side.At(x - 0.5f, 0, end * (z - 0.5f)).LampPost(Finish.Teal);
            side.At(7, 0, z - 2).Booth(Finish.Red);
        }
    }

    private static void DrawWheel(Draft wheel, Finish white, float radius)
    {
        float inner = radius * 0.84f;
        var knee = new Vector3(MathF.Sin(MathF.PI / Spokes), MathF.Cos(MathF.PI / Spokes), 0) * inner;
        foreach (int side in (int[])[-1, 1])
        {
            var face = wheel.Ahead(side * HalfGauge);
            face.Tipped(90).Hoop(white, radius, 0.5f);
            face.Tipped(90).Hoop(Finish.TealLight, inner, 0.3f);
            for (int i = 0; i < Spokes; i++)
            {
                var spoke = face.Rolled(i * 360f / Spokes);
                spoke.Beam(white, new(0, 0, side), new(0, radius, 0), 0.28f);
                foreach (var brace in spoke.BothSides()) brace.Beam(white, new(0, radius, 0), knee, 0.16f);
                for (float share = 0.2f; share < 1.01f; share += wheel.IsNear ? 0.08f : 0.16f)
                    spoke.At(0, share * radius, side * (1.25f - share)).Bulb(i % 2 == 0 ? Finish.WarmLight : Finish.RedLight, size: 0.36f);
            }
        }
        for (int i = 0; i < Spokes; i++)
        {
            int paint = i % 3;
            float degrees = i * 360f / Spokes;
            var hook = wheel.Rolled(degrees).Up(radius).Rolled(-degrees);
            hook.Beam(white, new(0, 0, -HalfGauge), new(0, 0, HalfGauge), 0.25f);
            hook.Moving($"gondola {paint}", new(-Vector3.UnitZ, SecondsForTurn), gondola => DrawGondola(gondola, Finish.Flag(paint).Floodlit));
        }
    }

    private static void DrawGondola(Draft hook, Finish paint)
    {
        const float radius = 1.45f, eaves = -1, rim = -2.2f;
        hook.Lathe(paint, [new(0, eaves), new(radius + 0.1f, eaves), new(0.5f, -0.45f), new(0, 0)]);
        hook.Lathe(paint, [new(0, -GondolaDrop), new(radius * 0.7f, -GondolaDrop), new(radius, rim - 0.5f), new(radius, rim), new(0, rim - 0.5f)]);
        foreach (var post in hook.Up(rim).Around(hook.IsNear ? 6 : 3, radius - 0.1f)) post.Post(Finish.White.Floodlit, 0.09f, eaves - rim);
    }
}
