using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Traffic;

/// <summary>Owns the cars of the streets.</summary>
public interface ITrafficManager : IVehicleManager
{
    /// <summary>Those that have a driver, also while a knock has thrown them out of their lane.</summary>
    int GetCountMoveCar();

    /// <summary>Those of them that have waited so long that more traffic would only lengthen their queue.</summary>
    int GetCountQueuedCar();

    int GetCountParkingCar();

    /// <summary>Those of the police among the moving cars.</summary>
    int GetPoliceCarsCount();
}
