using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Traffic;

/// <summary>Holds the cars of the streets.</summary>
public interface ITrafficManager : IVehicleManager
{
    /// <summary>Those that have a driver, also while a knock has thrown them out of their lane.</summary>
    int GetCountMoveCar();

    int GetCountParkingCar();

    /// <summary>Those of the police among the moving cars.</summary>
    int GetPoliceCarsCount();
}
