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

    /// <summary>Whether the street begins on the ground, though it may lead onto a bridge above others.</summary>
    public bool IsOnGround => edge.Street.Level == 0 || Ramp > 0;

    /// <summary>Length in metres of the ramp from the node to where a bridge above other streets leaves the ground. Only roads have one.</summary>
    public float Ramp
    {
        get
        {
            if (edge.Street.Level <= 0) return 0;
            int pieces = edge.Line.Length - 1, onGround = 0;
            while (onGround < pieces && !edge.HasDeck(atStart ? onGround : pieces - 1 - onGround)) onGround++;
            return edge.Length * onGround / pieces;
        }
    }

    /// <summary>The spot on the street at a distance from the node.</summary>
    public LineSpot At(float away) => edge.At(atStart ? away : edge.Length - away);

    /// <summary>The line of the street between two distances from the node.</summary>
    public List<Vector2> Stem(float from, float to)
        => atStart ? Lines.Part(edge.Line, from, to) : Lines.Part(edge.Line, edge.Length - to, edge.Length - from);
}
