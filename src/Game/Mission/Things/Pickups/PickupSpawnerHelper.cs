using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Things.Pickups;

/// <summary>The position of a pickup that respawns some seconds after it was collected.</summary>
public sealed record PickupSpawner(string PickupName, Vector3 Position, int Amount = 10, float RespawnTime = 30);

/// <summary>All pickup spawners of a location, those of collectibles included. Stands on a root object of it.</summary>
public sealed class PickupSpawnerHelper : Component
{
    public required PickupSpawner[] PickupSpawners { get; init; }
}
