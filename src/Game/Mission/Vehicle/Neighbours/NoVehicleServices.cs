using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Vehicle.Neighbours;

/// <summary>No balloon lifts a vehicle, nobody delivers one, and none yields materials.</summary>
public sealed class NoVehicleServices : Component, IStandIn, IAerostatManager, IVehicleDeliveryManager, IResourceLootManager
{
    public IAerostatController? RegisterAerostat(int id, IAerostatMover mover, Body body, Vector3 localPoint, float height) => null;

    public void RemoveBallon(int id) { }

    public bool IsDeliveredVehicle(int id) => false;

    public bool IsRemoveByDistance(Vector3 position) => false;

    public void RemoveVehicleFromWater(int id) { }

    public void Loot(string source, string dropPreset, string effect, Vector3 position) { }
}
