using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Vehicle.Neighbours;

/// <summary>Brings the vehicles that the hero orders.</summary>
public interface IVehicleDeliveryManager : IBean
{
    bool IsDeliveredVehicle(int id);

    /// <summary>Whether he has left one that stands there so far behind that it may go.</summary>
    bool IsRemoveByDistance(Vector3 position);

    /// <summary>It has drowned.</summary>
    void RemoveVehicleFromWater(int id);
}
