using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>Draws the last cells of the letter texture: iron railings, stone balusters, and a filled square.</summary>
internal static class Cutouts
{
    public const float RailingHeight = 0.95f;

    private const int Iron = 5, Balusters = 6, Filled = 7;

    /// <summary>A face that glows at night as neon letters do; its corners run clockwise.</summary>
    public static void Glow(MeshSketch sketch, PaintColour colour, ReadOnlySpan<Vector3> corners)
    {
        Span<Vector2> filled = stackalloc Vector2[corners.Length];
        filled.Fill(InCell(Filled, 0.5f, 0.5f));
        sketch.Face(Surfaces.Neon, colour.Light, corners, filled);
    }

    /// <summary>A lamp of any size that is seen from all sides.</summary>
    public static void Lamp(MeshSketch sketch, PaintColour colour, Vector3 middle, float size)
    {
        Vector3 tip = new(0, size, 0), side = new(size * 0.7f, 0, 0);
        for (int i = 0; i < 4; i++)
        {
            var next = new Vector3(-side.Z, 0, side.X);
            Glow(sketch, colour, [middle + side, middle + tip, middle + next]);
            Glow(sketch, colour, [middle + next, middle - tip, middle + side]);
            side = next;
        }
    }

    /// <summary>A railing with a handrail along a line, which may rise.</summary>
    public static void Railing(MeshSketch sketch, Vector3 from, Vector3 to, PaintColour colour, bool isStone = false)
    {
        int pieces = Math.Max(1, (int)MathF.Round(Vector3.Distance(from, to))), cell = isStone ? Balusters : Iron;
        Vector3 up = new(0, RailingHeight, 0), step = (to - from) / pieces;
        ReadOnlySpan<Vector2> picture = [InCell(cell, 0, 1), InCell(cell, 0, 0), InCell(cell, 1, 0), InCell(cell, 1, 1)];
        for (int i = 0; i < pieces; i++)
        {
            Vector3 left = from + step * i, right = left + step;
            sketch.Face(Surfaces.Letters, colour.Light, [left, left + up, right + up, right], picture);
            sketch.Face(Surfaces.Letters, colour.Light, [right, right + up, left + up, left], picture);
        }
        float thick = isStone ? 0.16f : 0.05f;
        Bodies.Beam(sketch, Surfaces.Paint, colour.Light, from + up, to + up, thick, thick);
    }

    private static Vector2 InCell(int column, float right, float down)
    {
        const float margin = 0.02f;
        var inside = new Vector2(margin) + new Vector2(right, down) * (1 - 2 * margin);
        return (new Vector2(column, SignText.Rows - 1) + inside) / new Vector2(SignText.Columns, SignText.Rows);
    }
}
