using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Common;

/// <summary>Looks for the nearest gap beside what stands before a walker, and keeps to the side that he has chosen.</summary>
/// <param name="step">Metres between two places that are tried.</param>
/// <param name="farthest">How far aside he looks, in metres.</param>
/// <param name="lowest">Height in metres of the middle of the lowest part of his trunk that has to fit through.</param>
internal sealed class GapFinder(float step, float farthest, float lowest)
{
    /// <summary>Radius in metres of the trunk that has to fit through, and the depth of what stands there.</summary>
    private const float TrunkRadius = 0.27f, Depth = 0.7f;

    /// <summary>By how many metres a gap on the other side has to be nearer.</summary>
    private readonly float loyalty = 2 * step;

    /// <summary>The side on which he passes: 1 is the right.</summary>
    private int side = 1;

    /// <summary>The way to the nearest gap; none where there is no gap.</summary>
    /// <param name="ahead">The direction in which he walks, of length 1.</param>
    /// <param name="right">The direction in which gaps are looked for, of length 1.</param>
    /// <param name="distance">Metres to what stands before him.</param>
    public Vector3? Find(Component walker, Vector3 ahead, Vector3 right, float distance, LayerMask obstacles)
    {
        for (float aside = step; aside <= farthest; aside += step)
        {
            // Before the middle of a group he keeps to the side that he has chosen.
            if (IsGap(aside * side)) return WayTo(aside * side);
            if (aside <= loyalty || !IsGap((loyalty - aside) * side)) continue;
            side = -side;
            return WayTo((aside - loyalty) * side);
        }
        return null;

        bool IsGap(float toRight)
            => !Sweep(walker, right * toRight, ahead * (distance + Depth), obstacles).Found && !Sweep(walker, Vector3.Zero, right * toRight, obstacles).Found;

        Vector3 WayTo(float toRight) => right * toRight + ahead * distance;
    }

    /// <summary>Sweeps his trunk along a way. What it only grazes does not count.</summary>
    public Hit Sweep(Component walker, Vector3 offset, Vector3 way, LayerMask obstacles)
    {
        var place = walker.Transform.Position + offset;
        var trunk = Probe.Capsule(place + Vector3.UnitY * lowest, place + Vector3.UnitY * 1.3f, TrunkRadius);
        var hit = walker.World.Physics.Sweep(trunk, way.Unit(), way.Length(), new(obstacles, Except: walker.Object));
        return hit.Found && Vector3.Dot(hit.Normal, way.Unit()) < -0.25f ? hit : default;
    }
}
