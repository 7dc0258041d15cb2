using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine;

namespace Halyard.City.Land;

/// <summary>
/// Dimensions of the basin of a site with the shape "pool", in metres above its pavement. Its sides run north to south and east to west.
/// </summary>
public static class PaddlingPool
{
    /// <summary>Height and width of the terrace round it.</summary>
    public const float Terrace = 0.7f, Surround = 7;

    /// <summary>Heights of the basin's floor and of the water: deep enough to wade in, and nowhere to swim.</summary>
    public const float Floor = 0.05f, Surface = 0.6f;

    /// <summary>The water volumes of all pools.</summary>
    public static IEnumerable<Box> WaterOf(IEnumerable<Landmark> landmarks) => landmarks.Where(site => site.Plan.Shape == "pool").Select(site =>
    {
        var middle = new Vector3(site.Plan.At.X, site.Ground + FootWays.KerbHeight, site.Plan.At.Y);
        var half = new Vector3(site.Plan.Width / 2 - Surround, 0, site.Plan.Depth / 2 - Surround);
        return new Box(middle - half - Vector3.UnitY, middle + half + Vector3.UnitY * Surface);
    });
}
