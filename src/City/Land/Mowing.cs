using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>The strips that are mown on the meadows of an airfield, in line with its longest runway. Between them the grass stands tall.</summary>
internal sealed class Mowing(CityPlan plan)
{
    /// <summary>Metres from one strip to the next, and their width.</summary>
    private const float Apart = 23, Width = 13;

    private readonly float turn = plan.Sites.Where(site => site.Shape == "flat").MaxBy(site => site.Depth)?.Turn ?? 0;

    /// <summary>The strips on the rectangle between two corners, beyond which they may reach.</summary>
    public Area On(Vector2 southWest, Vector2 northEast)
    {
        var (sin, cos) = MathF.SinCos(float.DegreesToRadians(turn));
        Vector2 ahead = new(sin, cos), right = Lines.Right(ahead), middle = (southWest + northEast) / 2;
        float reach = Vector2.Distance(southWest, northEast) / 2, aside = Vector2.Dot(middle, right), along = Vector2.Dot(middle, ahead);
        var strips = new List<Area>();
        for (float at = MathF.Floor((aside - reach) / Apart) * Apart; at < aside + reach + Width; at += Apart)
            strips.Add(Area.Box(right * at + ahead * along, new(Width, 2 * reach), turn));
        return Area.Union(strips);
    }
}
