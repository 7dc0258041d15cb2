using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.City.Look.Structures;

/// <summary>
/// The shape of a ship with its bow ahead and its deck at height 0. Positions on it are fractions: along from stern to bow, down from deck to keel.
/// Sheer is how much the bow rises, Rake how far it overhangs.
/// </summary>
internal readonly record struct Hull(float Width, float Length, float Depth, float Sheer, float Rake)
{
    /// <summary>Fraction of the length from which on the bow narrows.</summary>
    private const float Shoulder = 0.55f;

    /// <summary>Exponent of the cross-section: 2 is round, more is boxy.</summary>
    public float Fullness { get; init; } = 2.6f;

    /// <summary>A point of the starboard side.</summary>
    public Vector3 At(float along, float down)
    {
        float bow = Numbers.InverseLerp(Shoulder, 1, along), stern = Numbers.InverseLerp(0.3f, 0, along);
        float plan = (1 - MathF.Pow(bow, 2.5f)) * (1 - 0.3f * stern * stern);
        float power = float.Lerp(Fullness, 1.5f, bow), section = MathF.Pow(Math.Max(0, 1 - MathF.Pow(down, power)), 1 / power);
        float height = float.Lerp(Sheer * bow * bow, -Depth * (1 - 0.2f * stern * stern), down);
        return new(Width / 2 * plan * section, height, (along - 0.5f) * Length - Rake * bow * bow * MathF.Pow(down, 1.6f));
    }

    /// <summary>A wall frame on one side, to attach things to.</summary>
    public Draft Wall(Draft at, float along, float down, int side = 1)
    {
        const float step = 0.01f;
        var point = At(along, down);
        var outwards = Vector3.Cross(At(along + step, down) - point, At(along, down + step) - point);
        var mirror = new Vector3(side, 1, 1);
        return at.At(point * mirror).Towards(outwards * mirror).Ahead(0.06f);
    }

    /// <summary>A band on both sides between two depths. Its upper edge may stand out, as overlapping planks do.</summary>
    public void Strake(Draft at, Finish finish, float from, float to, float lap = 0)
    {
        var hull = this;
        int columns = at.IsNear ? 28 : 12, rows = 1 + (int)((to - from) * (at.IsNear ? 8 : 3));
        foreach (var side in at.BothSides())
        {
            side.Skin(finish, rows + 1, columns + 1, (row, column)
                => hull.At(Station(1 - column / (float)columns), float.Lerp(to, from, row / (float)rows)) + Vector3.UnitX * (lap * row / rows));
            for (int row = 0; row < rows; row++)
            {
                Vector3 high = At(0, float.Lerp(from, to, row / (float)rows)), low = At(0, float.Lerp(from, to, (row + 1f) / rows));
                side.Face(finish, [high, low, low with { X = 0 }, high with { X = 0 }], -Vector3.UnitZ);
            }
        }
    }

    public void Deck(Draft at, Finish finish)
    {
        var edge = Line(0, 1, 0, at.IsNear ? 28 : 12);
        for (int i = 1; i < edge.Length; i++)
            at.Face(finish, [edge[i - 1], edge[i], edge[i] with { X = -edge[i].X }, edge[i - 1] with { X = -edge[i - 1].X }], Vector3.UnitY);
    }

    /// <summary>Points along the starboard side at one depth.</summary>
    public Vector3[] Line(float from, float to, float down, int pieces)
    {
        var hull = this;
        return Solids.Path(pieces, share => hull.At(float.Lerp(from, to, Station(share)), down));
    }

    /// <summary>Spaces cross-sections more closely towards the bow, where the sides curve most.</summary>
    private static float Station(float share) => 1 - MathF.Pow(1 - share, 1.4f);
}
