using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Shop;

/// <summary>Brings the vehicles that the hero orders in the shop. There is one in each mission.</summary>
public interface IVehicleDeliveryManager : IBean
{
    /// <summary>False where nothing can be delivered, and while one of that kind is still about.</summary>
    bool IsCanOrderVehicle(string vehicleName);

    void OrderVehicle(string vehicleName);

    /// <summary>True where it would find no place to come down, so that no money is taken.</summary>
    bool IsDeliveryPointInWater(string vehicleName);

    bool IsDeliveredVehicle(int id);

    /// <summary>Whether he has left one that stands there so far behind that it may go.</summary>
    bool IsRemoveByDistance(Vector3 position);

    /// <summary>The vehicle that he drives has drowned, so he may order the same again.</summary>
    void RemoveVehicleFromWater();
}
