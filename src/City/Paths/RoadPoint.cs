using System.Numerics;

namespace Halyard.City.Paths;

/// <summary>A point that cars or people move over, where a car stands, or where somebody keeps guard.</summary>
public sealed class RoadPoint
{
    /// <summary>Something may appear here: a driving car or a walker, on a parking place a parked car.</summary>
    public bool Spawner { get; init; } = true;

    public bool Parking { get; init; } = true;
    public Vector3 Point { get; init; }
    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    /// <summary>Metres a second of a car on its way to this point.</summary>
    public float SpeedLimit { get; init; } = 10;

    /// <summary>How near counts as having reached it, for people.</summary>
    public float ReachRadius { get; init; } = 1;

    /// <summary>At a kerb where people cross, or within a junction.</summary>
    public bool IsCrossing { get; init; }

    public bool IsGuard { get; init; }
    public SpawnPriority Priority { get; init; }
    public float PriorityDistance { get; init; }
    public IReadOnlyList<string> NPCsTypes { get; init; } = [];

    /// <summary>Key of the record that says which vehicle appears here; none leaves it to the district.</summary>
    public string? CarForSpawn { get; init; }

    /// <summary>Places in the same map of the points that may come next.</summary>
    public int[] LinkedPointIndexes { get; init; } = [];
}
