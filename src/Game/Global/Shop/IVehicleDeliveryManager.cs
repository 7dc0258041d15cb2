using System.Numerics;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Shop;

/// <summary>Delivers the vehicles that the hero orders in the shop. There is one in each mission.</summary>
public interface IVehicleDeliveryManager : IBean
{
    /// <summary>False where nothing can be delivered, and while one of that kind still stands near him.</summary>
    bool IsCanOrderVehicle(string vehicleName);

    /// <summary>Metres from the hero to the delivered vehicle of that name; null without one.</summary>
    float? DistanceTo(string vehicleName);

    /// <summary>False if there was no place for it after all, so that the money is due back.</summary>
    bool OrderVehicle(string vehicleName);

    /// <summary>Whether there is no valid delivery position, so that no money is taken.</summary>
    bool IsDeliveryPointInWater(string vehicleName);

    bool IsDeliveredVehicle(int id);

    /// <summary>Whether the hero sits in a delivered vehicle of that name.</summary>
    bool IsDriving(string vehicleName);

    /// <summary>Removes the delivered vehicle of that name, if there is one.</summary>
    void TakeBack(string vehicleName);

    /// <summary>Whether a delivered vehicle is so far away that it may be removed once others drive it.</summary>
    bool IsRemoveByDistance(Vector3 position);

    /// <summary>Called when the vehicle that he drives has sunk, so that he may order the same again.</summary>
    void RemoveVehicleFromWater();
}
