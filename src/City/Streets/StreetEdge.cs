using System.Numerics;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>A street between two nodes, with a height for every point of its line.</summary>
public sealed class StreetEdge
{
    public StreetEdge(StreetPlan street, RoadKind kind, StreetNode from, StreetNode to, Vector2[] line)
    {
        (Street, Kind, From, To, Line) = (street, kind, from, to, line);
        Length = Lines.Length(line);
        Heights = new float[line.Length];
        IsOffGround = new bool[line.Length];
        Start = new(this, atStart: true);
        End = new(this, atStart: false);
    }

    public StreetPlan Street { get; }
    public RoadKind Kind { get; }
    public StreetNode From { get; }
    public StreetNode To { get; }
    public StreetNode[] Ends => [From, To];

    /// <summary>Evenly spaced points.</summary>
    public Vector2[] Line { get; }

    public float Length { get; }
    public float[] Heights { get; }

    /// <summary>For each point whether the road is off the ground: on a bridge or viaduct, or in a tunnel.</summary>
    public bool[] IsOffGround { get; }

    public StreetArm Start { get; }
    public StreetArm End { get; }

    /// <summary>Random seed of the street, which stays the same as long as it does not move.</summary>
    public int Seed => (int)Line[0].X * 7919 + (int)Line[^1].Y;

    public LineSpot At(float along) => Lines.At(Line, along);

    public float HeightAt(float along)
    {
        var (piece, share) = Lines.PieceAt(Line.Length, along / Length);
        return float.Lerp(Heights[piece], Heights[piece + 1], share);
    }

    /// <summary>Whether a segment has a surface of its own, as bridges, tunnels and the metro do. The ramp of a road onto its bridge lies on the ground.</summary>
    public bool HasDeck(int piece) => Street.Level < 0 || Kind.Rail || IsOffGround[piece] || IsOffGround[piece + 1];

    public bool HasDeckAt(float along) => HasDeck((int)Math.Clamp(along / Length * (Line.Length - 1), 0, Line.Length - 2));
}
