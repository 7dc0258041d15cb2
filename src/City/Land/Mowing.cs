using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;
using Halyard.Engine.Maths;

namespace Halyard.City.Land;

/// <summary>The strips that are mown on the meadows of an airfield, in line with its longest runway. Between them the grass stands tall.</summary>
internal sealed class Mowing
{
    /// <summary>Metres from one strip to the next, and their width.</summary>
    private const float Apart = 23, Width = 13;

    /// <summary>Metres over which the colour of a strip passes into that of the tall grass.</summary>
    private const float Blend = 6;

    /// <summary>The mean of <see cref="ShareAt"/>, as seen from where nobody can tell the strips apart.</summary>
    public const float MeanShare = Width / Apart;

    private readonly float turn;
    private readonly Vector2 ahead;

    public Mowing(CityPlan plan)
    {
        turn = plan.Sites.Where(site => site.Shape == "flat").MaxBy(site => site.Depth)?.Turn ?? 0;
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
        ahead = new(sin, cos);
    }

    /// <summary>How far the grass at a point is that of a strip, from 0 to 1.</summary>
    public float ShareAt(Vector2 point)
    {
        float strips = Vector2.Dot(point, Lines.Right(ahead)) / Apart;
        float fromMiddle = MathF.Abs(strips - MathF.Round(strips)) * Apart;
        return Numbers.SmoothStep(1, 0, (fromMiddle - Width / 2) / Blend + 0.5f);
    }

    /// <summary>The strips on the rectangle between two corners, beyond which they may reach.</summary>
    public Area On(Vector2 southWest, Vector2 northEast)
    {
        Vector2 right = Lines.Right(ahead), middle = (southWest + northEast) / 2;
        float reach = Vector2.Distance(southWest, northEast) / 2, aside = Vector2.Dot(middle, right), along = Vector2.Dot(middle, ahead);
        var strips = new List<Area>();
        for (float at = MathF.Floor((aside - reach) / Apart) * Apart; at < aside + reach + Width; at += Apart)
            strips.Add(Area.Box(right * at + ahead * along, new(Width, 2 * reach), turn));
        return Area.Union(strips);
    }
}
