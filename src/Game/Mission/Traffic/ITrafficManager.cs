using System.Numerics;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic;

/// <summary>Owns the cars of the streets.</summary>
public interface ITrafficManager : IVehicleManager
{
    /// <summary>How many cars have a driver, also those that a knock has thrown out of their lane.</summary>
    int GetCountMoveCar();

    /// <summary>Whether there is enough traffic. Streets that jam get less until it flows again.</summary>
    bool IsFull { get; }

    /// <summary>Whether only those places are left that are kept for cars which the player will see.</summary>
    bool HasOnlyLastPlaces { get; }

    int GetCountParkingCar();

    /// <summary>How many of the moving cars are the police's.</summary>
    int GetPoliceCarsCount();

    /// <summary>
    /// Takes back a car that came from the traffic. One that its people have left counts as traffic, and stands there only while the hero may miss it.
    /// </summary>
    void TakeBack(VehicleStatus status);

    /// <summary>Whether a car round a place has stood for a moment, only because people cross its way.</summary>
    bool IsHeldUpByPeople(Vector3 place, float within);
}
