using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Police;

/// <summary>A restricted area: an upright prism.</summary>
/// <param name="Outline">Its corners, as x and z.</param>
/// <param name="Heights">From where to where it reaches.</param>
/// <param name="FractionOwner">Who attacks an intruder.</param>
/// <param name="IsCrime">The police mind him too.</param>
public sealed record DangerAreaBounds(Vector2[] Outline, RangedFloat Heights, FractionType FractionOwner, bool IsCrime)
{
    /// <summary>Whether a point is within: a ray from there towards +x then crosses the outline an odd number of times.</summary>
    public bool ContainsWorldPoint(Vector3 point)
    {
        if (!Heights.InRange(point.Y)) return false;
        bool isWithin = false;
        var from = Outline[^1];
        foreach (var to in Outline)
        {
            if (from.Y > point.Z != to.Y > point.Z && point.X < float.Lerp(from.X, to.X, (point.Z - from.Y) / (to.Y - from.Y))) isWithin = !isWithin;
            from = to;
        }
        return isWithin;
    }
}

/// <summary>The restricted areas of a location. Where two overlap, the first counts.</summary>
public sealed class DangerAreaHelper : Component
{
    public required DangerAreaBounds[] DangerAreas { get; init; }
}
