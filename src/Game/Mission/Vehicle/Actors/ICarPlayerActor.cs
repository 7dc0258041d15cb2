using System.Numerics;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for wheeled vehicles. Pursuers can open the door and pull him out.</summary>
public interface ICarPlayerActor : IDrivingActor
{
    /// <summary>The place where one stands at his door, or at the passenger's while something blocks his or the way to it.</summary>
    Vector3 GetVehicleDriverSitPosition();

    int GetPlayersVehicleID();

    /// <summary>Whether he has used pedals or wheel in the last seconds.</summary>
    bool IsResisting { get; }

    /// <summary>Whether other vehicles stand so close before and behind his that he can't drive off.</summary>
    bool IsWedgedIn { get; }

    /// <summary>Opens that door, which he pulls shut again after a while.</summary>
    void OpenDriverDoor();

    bool IsDoorOpened(SitPosition seat);

    void LeaveVehicleByForce();
}
