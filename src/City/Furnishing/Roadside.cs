using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>One side of a street, so many metres along it: 1 is the right side and -1 the left.</summary>
internal readonly record struct Roadside(StreetEdge Edge, float Along, int Side)
{
    /// <summary>Metres before a junction that stay free for its crossing.</summary>
    private const float CornerRoom = 2;

    public Vector2 TowardsRoad => Lines.Right(Edge.At(Along).Ahead) * -Side;

    /// <summary>Spots at even distances from one end of a street to the other. Offset, from 0 to 1, says where in its share of the street each lies.</summary>
    public static IEnumerable<Roadside> Every(float apart, StreetEdge edge, int side, float offset = 0.5f)
    {
        float from = edge.Start.Setback + CornerRoom, length = edge.Length - edge.End.Setback - CornerRoom - from;
        int count = (int)MathF.Round(length / apart);
        for (int i = 0; i < count; i++) yield return new(edge, from + (i + offset) * length / count, side);
    }

    public static IEnumerable<Roadside> OnBothSides(float apart, StreetEdge edge, float offset = 0.5f)
        => Every(apart, edge, 1, offset).Concat(Every(apart, edge, -1, offset));

    /// <summary>So many metres from the middle of the road.</summary>
    public Vector2 At(float away) => Edge.At(Along).Beside(Side * away);

    /// <summary>A thing that looks at the road.</summary>
    public Thing Stand(string kind, float away) => Thing.Facing(kind, At(away), TowardsRoad);
}
