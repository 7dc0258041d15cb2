using System.Numerics;

namespace Halyard.City.Paths;

/// <summary>A point that cars or people move over, or where a car is parked or a guard stands.</summary>
public sealed class RoadPoint
{
    /// <summary>Whether something may spawn here: a driving car or a walker, on a parking place a parked car.</summary>
    public bool Spawner { get; init; } = true;

    public bool Parking { get; init; } = true;
    public Vector3 Point { get; init; }
    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    /// <summary>Speed limit in metres a second on the way to this point.</summary>
    public float SpeedLimit { get; init; } = 10;

    /// <summary>Distance in metres at which a walker counts as having reached the point.</summary>
    public float ReachRadius { get; init; } = 1;

    /// <summary>Whether the point is at a pedestrian crossing or within a junction.</summary>
    public bool IsCrossing { get; init; }

    public bool IsGuard { get; init; }
    public SpawnPriority Priority { get; init; }
    public float PriorityDistance { get; init; }
    public IReadOnlyList<string> NPCsTypes { get; init; } = [];

    /// <summary>Key of the record for the vehicle that spawns here; null leaves it to the district.</summary>
    public string? CarForSpawn { get; init; }

    /// <summary>Indices of the next points in the same graph.</summary>
    public int[] LinkedPointIndexes { get; init; } = [];
}
