using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Seats;

/// <summary>
/// Moves somebody who is attached to a vehicle while a clip plays. The root motion of clips only lacks its steady part, so his feet stay planted. All
/// positions are in the vehicle's space.
/// </summary>
public sealed class SeatCarrier(Transform person, Animator animator)
{
    /// <summary>Seconds in which he glides to the place where a clip begins.</summary>
    private const float SettleSeconds = 0.3f;

    private Vector3 from, to, gap;
    private Quaternion fromTurn, toTurn, turnGap;
    private float age;
    private VehicleSit? turningSeat;

    public SeatMove? Move { get; private set; }

    /// <summary>How far the clip has come, from 0 to 1.</summary>
    public float Progress => MathF.Min(animator.State().Progress, 1);

    /// <summary>The pose of somebody who is about to get in: he faces a car's flank, and looks the way a bike does.</summary>
    public static (Vector3 Place, float Yaw) Before(VehicleSit seat, float height, bool isRidden)
        => (seat.OpenPosition.LocalPosition.WithY(height), isRidden ? 0 : seat.IsOnRight ? -90 : 90);

    public static (Vector3 Place, float Yaw) In(VehicleSit seat) => seat.InVehicle;

    /// <summary>The place so many metres out from a seat, and ahead.</summary>
    public static (Vector3 Place, float Yaw) Outside(VehicleSit seat, float outward, float ahead, float height, float turnOutward = 0)
    {
        float side = seat.IsOnRight ? 1 : -1;
        return ((seat.InVehicle.Place + new Vector3(side * outward, 0, ahead)).WithY(height), side * turnOutward);
    }

    public static (Vector3 Place, float Yaw) PulledTo(VehicleSit seat, float height, float beyond = 0) => Outside(seat, 1.55f + beyond, -0.05f, height, -90);

    /// <summary>Shuts the door. It swings through the place where he has got out, so he steps back first.</summary>
    public void ShutDoor(VehicleSit door) => Play(SeatMove.Shut, door, (to, 0), (to - Vector3.UnitZ * 0.5f, 0), over: 0.1f);

    /// <param name="side">Chooses between the move and its twin.</param>
    public void Play(SeatMove move, VehicleSit side, (Vector3 Place, float Yaw) start, (Vector3 Place, float Yaw) end, float over = 0.15f)
    {
        (from, to, fromTurn, toTurn) = (start.Place, end.Place, Rotations.Yaw(start.Yaw), Rotations.Yaw(end.Yaw));
        (gap, turnGap) = (person.LocalPosition - from, Quaternion.Conjugate(fromTurn) * person.LocalRotation);
        (Move, age) = (move, over > 0 ? 0 : SettleSeconds);
        turningSeat = side.IsInTower && (move == SeatMove.Seated || move == SeatMove.Dead) ? side : null;
        animator.Play(move.On(side), over: over);
        Process(0);
    }

    /// <summary>Carries him on, once a frame after the animation.</summary>
    public void Process(float delta)
    {
        if (Move == null || (Move == SeatMove.Seated && age > SettleSeconds && turningSeat == null)) return;
        age += delta;
        if (turningSeat != null)
        {
            var (place, yaw) = In(turningSeat);
            (from, to, fromTurn, toTurn) = (place, place, Rotations.Yaw(yaw), Rotations.Yaw(yaw));
        }
        float left = Numbers.SmoothStep(1, 0, age / SettleSeconds);
        person.LocalPosition = Vector3.Lerp(from, to, Progress) + gap * left;
        person.LocalRotation = Quaternion.Slerp(fromTurn, toTurn, Progress) * Quaternion.Slerp(Quaternion.Identity, turnGap, left);
    }
}
