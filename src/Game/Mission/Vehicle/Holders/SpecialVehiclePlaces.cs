using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>The spawn position of a special vehicle.</summary>
/// <param name="At">To the east and to the north.</param>
/// <param name="Turn">Degrees to the right.</param>
public readonly record struct SpawnInfo(Key<VehicleInfo> Vehicle, Vector2 At, float Turn);

/// <summary>The special vehicles' places in a location.</summary>
public sealed class SpecialVehiclePlaces : Component
{
    public required SpawnInfo[] Spawns { get; init; }
}
