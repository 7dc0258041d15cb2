using System.Numerics;
using Halyard.City.Streets;

namespace Halyard.City.Paths;

/// <summary>A node of a path graph, or a parking place.</summary>
public sealed class PathPoint(int id, Vector3 at, Vector2 ahead, float speed, StreetEdge? edge)
{
    public int Id => id;
    public Vector3 At => at;
    public Vector2 Ground => new(at.X, at.Z);
    public Vector2 Ahead => ahead;
    public float Speed => speed;
    public StreetEdge? Edge => edge;

    /// <summary>Indices of the next points.</summary>
    public List<int> Links { get; } = [];

    public bool IsParking { get; set; }
    public bool IsSpawner { get; set; }

    /// <summary>Whether the point is part of a crossing or of a turn inside a junction.</summary>
    public bool IsCrossing { get; set; }

    /// <summary>Names of the people one of whom stands guard here; empty for an ordinary point.</summary>
    public string[] Guards { get; set; } = [];

    /// <summary>Whether the point is a guard's post or leads to one, so that passers-by keep out.</summary>
    public bool IsPrivate { get; set; }
}
