using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>A position on one side of a street: 1 is the right side and -1 the left.</summary>
internal readonly record struct Roadside(StreetEdge Edge, float Along, int Side)
{
    /// <summary>Distance in metres before a junction that stays free for its crossing.</summary>
    private const float CornerRoom = 2;

    public Vector2 TowardsRoad => Lines.Right(Edge.At(Along).Ahead) * -Side;

    /// <summary>Evenly spaced positions from one end of a street to the other. Offset, from 0 to 1, shifts them within their spacing.</summary>
    public static IEnumerable<Roadside> Every(float apart, StreetEdge edge, int side, float offset = 0.5f)
    {
        float from = edge.Start.Setback + CornerRoom, length = edge.Length - edge.End.Setback - CornerRoom - from;
        int count = (int)MathF.Round(length / apart);
        for (int i = 0; i < count; i++) yield return new(edge, from + (i + offset) * length / count, side);
    }

    public static IEnumerable<Roadside> OnBothSides(float apart, StreetEdge edge, float offset = 0.5f)
        => Every(apart, edge, 1, offset).Concat(Every(apart, edge, -1, offset));

    /// <summary>The point at a distance in metres from the middle of the road.</summary>
    public Vector2 At(float away) => Edge.At(Along).Beside(Side * away);

    /// <summary>A thing at that distance that faces the road.</summary>
    public Thing Stand(string kind, float away) => Thing.Facing(kind, At(away), TowardsRoad);
}
