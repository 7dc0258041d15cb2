using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>One end of an edge, seen from its node.</summary>
public sealed class StreetArm(StreetEdge edge, bool atStart)
{
    public StreetEdge Edge => edge;
    public bool AtStart => atStart;

    /// <summary>Direction in which the street leaves the node.</summary>
    public Vector2 Out { get; } = Vector2.Normalize(atStart ? edge.Line[1] - edge.Line[0] : edge.Line[^2] - edge.Line[^1]);

    public float Angle => MathF.Atan2(Out.Y, Out.X);

    /// <summary>Distance from the node to the stop line.</summary>
    public float Setback { get; set; }

    /// <summary>The spot on the street at a distance from the node.</summary>
    public LineSpot At(float away) => edge.At(atStart ? away : edge.Length - away);
}
