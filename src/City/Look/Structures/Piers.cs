using System.Numerics;

namespace Halyard.City.Look.Structures;

/// <summary>Draws structures that stand in the sea on legs.</summary>
internal static class Piers
{
    private const float Plank = 0.4f;

    /// <summary>A pile from the sea bed up to a height, dark with weed up to where the waves reach.</summary>
    public static void Pile(this Draft at, float top)
    {
        const float radius = 0.28f, weed = 0.8f;
        float bed = at.Ground(Vector3.Zero).Y - 1, wet = Math.Clamp(weed - at.ToWorld(Vector3.Zero).Y, bed, top);
        at.Lathe(Finish.Paint("#2b3326"), [new(radius, bed), new(radius, wet)], sides: at.IsNear ? 8 : 4);
        at.Lathe(Finish.Wood, [new(radius, wet), new(radius, top), new(0, top)], sides: at.IsNear ? 8 : 4);
    }

    /// <summary>A floor of planks, each weathered in its own way.</summary>
    public static void Boardwalk(this Draft at, float width, float depth)
    {
        int count = at.IsNear ? (int)(depth / Plank) : 1;
        float each = depth / count;
        foreach (var (i, plank) in at.Up(-0.03f).Turned(90).Row(count, each).Index())
            plank.Patch(Finish.Planks.Darker(0.86f + i * 0.618f % 1 * 0.16f), each - 0.025f, width);
    }

    /// <summary>A striped stall under a pointed roof.</summary>
    public static void Booth(this Draft at, Finish stripes)
    {
        const int sides = 8;
        const float radius = 1.3f, counter = 1.1f, eaves = 2.5f;
        at.Prism(Finish.White, sides, radius, eaves);
        foreach (var (i, wall) in at.Around(sides).Index())
        {
            wall.Fine.Ahead(radius).Decal(stripes, Outlines.Rectangle(0.5f, counter));
            wall.At(0, counter + 0.15f, radius).Glass(Outlines.Arch(0.8f, 1), Finish.LitGlass);
            wall.Lathe(i % 2 == 0 ? stripes : Finish.White,
                [new(0, eaves), new(radius + 0.6f, eaves), new(0.6f, eaves + 0.8f), new(0, eaves + 1.8f)], 360f / sides, 1);
        }
    }
}
