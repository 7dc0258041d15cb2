using System.Numerics;
using Halyard.City.Streets;

namespace Halyard.City.Paths;

/// <summary>A point that cars or people move over, or where a car stands.</summary>
public sealed class PathPoint(int id, Vector3 at, Vector2 ahead, float speed, StreetEdge? edge)
{
    public int Id => id;
    public Vector3 At => at;
    public Vector2 Ground => new(at.X, at.Z);
    public Vector2 Ahead => ahead;
    public float Speed => speed;
    public StreetEdge? Edge => edge;

    /// <summary>The points that may come next.</summary>
    public List<int> Links { get; } = [];

    public bool IsParking { get; set; }
    public bool IsSpawner { get; set; }

    /// <summary>Part of a crossing or of a turn inside a junction.</summary>
    public bool IsCrossing { get; set; }

    /// <summary>The people one of whom stands guard here; none for an ordinary point.</summary>
    public string[] Guards { get; set; } = [];

    /// <summary>A guard's post, or on the way to one. Passers-by keep out.</summary>
    public bool IsPrivate { get; set; }
}
