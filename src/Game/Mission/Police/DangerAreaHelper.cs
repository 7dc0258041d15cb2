using System.Numerics;
using Halyard.Engine.Maths;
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
    public bool ContainsWorldPoint(Vector3 point) => Heights.InRange(point.Y) && Vectors.IsWithin(new(point.X, point.Z), Outline);
}

/// <summary>The restricted areas of a location. Where two overlap, the first counts.</summary>
public sealed class DangerAreaHelper : Component
{
    public required DangerAreaBounds[] DangerAreas { get; init; }
}
