using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Traffic;

/// <summary>Holds the cars of the streets.</summary>
public interface ITrafficManager : IVehicleManager
{
    /// <summary>Those that have a driver, also while a knock has thrown them out of their lane.</summary>
    int GetCountMoveCar();

    int GetCountParkingCar();

    /// <summary>False for a vehicle that it does not hold.</summary>
    bool GetPrototype(int id, out VehiclePrototype prototype);
}
