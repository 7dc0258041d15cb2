using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Vehicle.Seats;

public enum DoorState { Open = 0, Close = 1, OpenProcess = 2, CloseProcess = 3 }

/// <summary>A seat of a model, with the door that leads to it.</summary>
public sealed class VehicleSit
{
    private const float MaxOpenAngle = 68;

    /// <summary>Share of the whole swing that a door opens in a second.</summary>
    private const float SpeedOpen = 2.4f;

    private DoorState state = DoorState.Close;

    /// <summary>The place where the feet of somebody who stands up straight would be; the clips fold him into the seat from there.</summary>
    public required Transform SitPosition { get; init; }

    /// <summary>The root of the vehicle's model.</summary>
    public required Transform Vehicle { get; init; }

    /// <summary>Whether it goes round with the tower of a tank.</summary>
    public bool IsInTower { get; init; }

    /// <summary>The pose of the seat, as the vehicle sees it.</summary>
    public (Vector3 Place, float Yaw) InVehicle
    {
        get
        {
            var ahead = Vehicle.DirectionToLocal(SitPosition.Forward);
            return (Vehicle.ToLocal(SitPosition.Position), ahead.Yaw());
        }
    }

    /// <summary>The place where one stands to get in.</summary>
    public required Transform OpenPosition { get; init; }

    /// <summary>The hinge of the door; none where there is no door.</summary>
    public Transform? DoorJoint { get; init; }

    /// <summary>The foot of the cylinder that a shot has to cross to hit whoever sits here. Its object is active while somebody does.</summary>
    public required Transform DamageCheckSitPosition { get; init; }

    public float DamageCheckCylinderRadius { get; init; } = 0.3f;
    public float DamageCheckCylinderHeight { get; init; } = 1;
    public HumanoidIKFollowTargets? HumanoidIKFollowTargets { get; init; }

    /// <summary>Whether one gets in from the right, so that the clips are those of the other hand.</summary>
    public required bool IsOnRight { get; init; }

    /// <summary>How far the door is open, from 0 to 1.</summary>
    public float AnimationProgress { get; private set; }

    /// <summary>The state of the door. Where there is none, it counts as open.</summary>
    public DoorState CurrentDoorState => DoorJoint == null ? DoorState.Open : state;

    public bool IsOpen() => CurrentDoorState == DoorState.Open;

    public void Open(bool withAnimation)
    {
        if (!withAnimation) SetDoor(DoorState.Open, 1);
        else if (state != DoorState.Open) state = DoorState.OpenProcess;
    }

    public void Close(bool withAnimation)
    {
        if (!withAnimation) SetDoor(DoorState.Close, 0);
        else if (state != DoorState.Close) state = DoorState.CloseProcess;
    }

    public void SetDoor(DoorState to, float progress)
    {
        (state, AnimationProgress) = (to, Math.Clamp(progress, 0, 1));
        // It leaves the lock briskly and runs gently into its stop.
        float swing = 1 - (1 - AnimationProgress) * (1 - AnimationProgress);
        DoorJoint?.LocalRotation = Rotations.Yaw(swing * (IsOnRight ? -MaxOpenAngle : MaxOpenAngle));
    }

    /// <summary>Swings the door on. True in the moment when it leaves its lock or falls into it.</summary>
    public bool AnimationProcess(float deltaTime)
    {
        if (state is DoorState.Open or DoorState.Close || deltaTime == 0) return false;
        bool opens = state == DoorState.OpenProcess, wasShut = AnimationProgress == 0;
        float progress = AnimationProgress + (opens ? SpeedOpen : -SpeedOpen) * deltaTime;
        SetDoor(progress >= 1 ? DoorState.Open : progress <= 0 ? DoorState.Close : state, progress);
        return DoorJoint != null && wasShut != (AnimationProgress == 0);
    }

    public void ToggleDamageCollider(bool value) => DamageCheckSitPosition.Object.IsActive = value;
}
