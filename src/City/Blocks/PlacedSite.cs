using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>A landmark with its final position, which may be a little beside that of the plan.</summary>
public sealed record PlacedSite(SitePlan Plan, Area Area)
{
    private static readonly HashSet<string> Round =
        ["theatre", "spout", "chimney", "control", "wheel", "ring", "fence", "cup", "bottle", "kiln", "fort", "upper", "dome", "jug"];

    /// <summary>Whether people can walk across the site: runways, aprons and what hangs in the sky.</summary>
    public bool IsOpenGround => Plan.Shape is "flat" or "apron" || Plan.Aloft != null;

    public static PlacedSite At(SitePlan plan)
    {
        var size = new System.Numerics.Vector2(plan.Width, plan.Depth);
        return new(plan, Round.Contains(plan.Shape) ? Area.Ellipse(plan.At, size, plan.Turn) : Area.Box(plan.At, size, plan.Turn));
    }
}
