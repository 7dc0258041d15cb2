using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Vehicle.Holders;

namespace Halyard.Game.Mission.Traffic;

/// <summary>Holds the cars and two-wheelers that stand in the streets, and those that the hero has left.</summary>
[Singleton]
public sealed class TrafficManager : ParkingHolder, ITrafficManager
{
    private const float ExplosionForceMultiplier = 8, ExplosionDirectionYOffset = 0.1f;

    /// <summary>Metres a second that a blast gives at most, or it would shoot a bicycle over the roofs.</summary>
    private const float MostBlastSpeed = 7;

    /// <summary>Metres round the hero, however late the sectors follow him.</summary>
    private const float KeptWithin = 100;

    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IFactManager factManager = null!;

    public int GetCountParkingCar() => Held.Count;

    public bool GetPrototype(int id, out VehiclePrototype prototype)
    {
        prototype = Find(id)?.Info.Prototype ?? VehiclePrototype.Car;
        return IsContainsParentId(id);
    }

    protected override bool IsLeftBehind(ParkedVehicle vehicle)
        => base.IsLeftBehind(vehicle) && Vector3.Distance(vehicle.Transform.Position, Player.GetPlayerPosition()) > KeptWithin
            && !cameraManager.IsInCameraFrustrum(vehicle.Transform.Position);

    protected override void Blow(ParkedVehicle vehicle, Vector3 direction, float force, ForceMode mode)
    {
        var push = (direction + Vector3.UnitY * ExplosionDirectionYOffset) * (force * ExplosionForceMultiplier);
        if (mode == ForceMode.Impulse) push = push.ClampLength(MostBlastSpeed * vehicle.Body.Mass);
        vehicle.Body.Push(push, mode);
        vehicle.Body.Twist(push, mode);
    }

    protected override void Destroy(ParkedVehicle vehicle, bool isPlayerKill)
    {
        base.Destroy(vehicle, isPlayerKill);
        factManager.SendEvent(new TrafficManagerContainer(vehicle.ID, isPlayerKill,
            isPlayerKill && vehicle.Info.PreferedBehaviourType == "PoliceCar"));
    }
}
