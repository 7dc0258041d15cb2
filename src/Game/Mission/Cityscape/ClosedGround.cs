using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.Game.Mission.Cityscape;

internal static class ClosedGround
{
    private const int CornersOfFence = 32;

    /// <summary>
    /// The outline within which guarded ground is closed to the public: its fence, where one of the same name stands on it. Guards walk outside, too.
    /// </summary>
    public static Vector2[] Of(CityPlan plan, GuardedPlan ground)
        => Array.Find(plan.Sites, site => site.Shape == "fence" && site.Name == ground.Name) is { } fence
            ? Area.Regular(fence.At, fence.Width / 2, CornersOfFence).Outline : ground.At;
}
