/*
 * Implements both interfaces without any state: the two queries answer false for every id and
 * position, and removing or looting returns at once and changes nothing.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Vehicle.Neighbours;

/// <summary>Nobody delivers a vehicle, and none yields materials.</summary>
public sealed class NoVehicleServices : Component, IStandIn, IVehicleDeliveryManager, IResourceLootManager
{
    public bool IsDeliveredVehicle(int id) => false;

    public bool IsRemoveByDistance(Vector3 position) => false;

    public void RemoveVehicleFromWater(int id) { }

    public void Loot(string source, string dropPreset, string effect, Vector3 position) { }
}
