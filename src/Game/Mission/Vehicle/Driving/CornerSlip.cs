using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Presenters;

namespace Halyard.Game.Mission.Vehicle.Driving;

/// <summary>
/// Lets a car past the corner of a house, or a trunk, that has stopped it though that covers only a part of its front: the blow throws it aside until its nose is
/// free, and it goes on with a part of its speed, unless something has held it there. To the solver a corner is as good as a wall.
/// </summary>
/// <param name="size">Of the car: its width, height and length.</param>
internal sealed class CornerSlip(VehiclePresenter car, Vector3 size)
{
    /// <summary>Speed in metres a second from which on a blow throws it aside, and the share of that up to which it has stopped the car.</summary>
    private const float LeastSpeed = 6, StoppedShare = 0.35f;

    /// <summary>What is left in each step of the speed that it had: a blow may take a few steps to stop it.</summary>
    private const float Fading = 0.9f;

    /// <summary>
    /// Steps to each side in which a way past is searched for, and the length of one as a share of the car's width. Together they are less than
    /// half of it: what reaches to the middle of its front stops it.
    /// </summary>
    private const int Steps = 4;
    private const float StepShare = 0.1f;

    /// <summary>
    /// Metres that have to be free before its nose there, how long that is, and how far below it there must be ground. A fast car is half a metre inside the
    /// house by now, where only walls are felt that cross its nose.
    /// </summary>
    private const float RoomAhead = 0.5f, NoseLength = 1.2f, GroundReach = 1;

    /// <summary>Speed in metres a second at which it is thrown aside, and the rate in radians a second at which its nose turns there.</summary>
    private const float AsideSpeed = 7, Turn = 2;

    private readonly Hit[] met = new Hit[16];
    private Vector3 before, onward;
    private float side, asideTime;

    public void Step()
    {
        var body = car.Body;
        if (asideTime > 0)
        {
            asideTime -= Clock.Step;
            var velocity = asideTime > 0 ? body.Transform.Right.Flat().Unit() * (side * AsideSpeed) : IsBlocked(0) ? Vector3.Zero : onward;
            body.Velocity = velocity.WithY(MathF.Min(body.Velocity.Y, 0));
            body.AngularVelocity = body.AngularVelocity.WithY(side * Turn);
        }
        else if (Vector3.Dot(before, body.Transform.Forward) > LeastSpeed && body.Velocity.Length() < before.Length() * StoppedShare)
        {
            if (IsBlocked(0)) FindWayPast();
            before = default;
        }
        before = body.Velocity.Length() > before.Length() * Fading ? body.Velocity : before * Fading;
    }

    /// <summary>Forgets how fast it was, once something else than a blow has stopped it.</summary>
    public void Forget() => (before, asideTime) = (default, 0);

    private void FindWayPast()
    {
        for (int step = 1; step <= Steps; step++)
            for (side = -1; side <= 1; side += 2)
            {
                float share = step * StepShare, right = side * share * size.X;
                if (IsBlocked(right) || !HasGround(right + side * size.X / 2)) continue;
                (onward, asideTime) = (before * (1 - share), share * size.X / AsideSpeed + Clock.Step);
                return;
            }
    }

    /// <summary>Whether something that it can't move would be before its nose if it stood so many metres further to the right.</summary>
    private bool IsBlocked(float right)
    {
        var place = car.Transform;
        var nose = Probe.Box(place.ToWorld(new(right, size.Y * 0.5f, (size.Z - NoseLength) / 2)), new(size.X * 0.9f, size.Y * 0.7f, NoseLength), place.Rotation);
        int count = car.World.Physics.SweepAll(nose, place.Forward, RoomAhead, Solid, met);
        foreach (var hit in met.AsSpan(0, count))
            if (car.IsStoppedBy(hit.Collider!)) return true;
        return false;
    }

    private bool HasGround(float right)
        => car.World.Physics.Ray(car.Transform.ToWorld(new(right, size.Y / 2, size.Z / 2 + RoomAhead)), -Vector3.UnitY, size.Y / 2 + GroundReach, Solid).Found;

    private QueryFilter Solid => new(MissionLayers.Ground(car.World.Layers), Except: car.Object);
}
