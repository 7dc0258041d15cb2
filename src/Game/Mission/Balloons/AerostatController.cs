using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Balloons;

/// <summary>Moves one object on its balloon. The object's owner creates and updates it.</summary>
public sealed class AerostatController(float accelerationMultiplier = 1, float followAccelerationMultiplier = 1) : IBalloonBlow
{
    /// <summary>Horizontal distance in metres from which on the object is pulled after its target.</summary>
    private const float FollowDistance = 1;

    /// <summary>Largest lift relative to gravity. What is held down under a roof would gather force without an end.</summary>
    private const float MostLift = 1.03f;

    private Body? target;
    private Vector3 localAttachPoint, followPoint;
    private float timer;
    private bool isFollow;
    private Body[] additionalFollowObjects = [];

    public Balloon? Balloon { get; private set; }

    /// <summary>Attaches a balloon to a point of an object.</summary>
    public static AerostatController Tie(IAerostatManager balloons, IAerostatMover owner, int id, Body body, Vector3 worldPoint,
        float accelerationMultiplier = 1, float followAccelerationMultiplier = 1)
    {
        var lift = new AerostatController(accelerationMultiplier, followAccelerationMultiplier);
        lift.Attach(body, body.Transform.ToLocal(worldPoint));
        lift.Init(balloons.RegisterAerostat(id, owner));
        lift.SetHeight(worldPoint.Y + owner.GetBalloonHeight());
        return lift;
    }

    public void Init(Balloon balloon)
    {
        (Balloon, timer) = (balloon, 0);
        balloon.FillBalloon(this);
        balloon.LiftForce *= accelerationMultiplier;
        if (target != null) balloon.Hover(target.Transform, localAttachPoint);
    }

    /// <summary>Switches to another body of the object, which keeps the velocity.</summary>
    public void Attach(Body body, Vector3 localPoint)
    {
        if (target != null) body.Velocity = target.Velocity;
        (target, localAttachPoint, isFollow) = (body, localPoint, false);
        followPoint = body.Transform.ToWorld(localPoint);
    }

    public void SetHeight(float height) => Balloon?.LiftHeight = height;

    public void MoveToPoint(Vector3 point)
    {
        (followPoint, isFollow) = (point, true);
        SetHeight(point.Y);
    }

    public void StopFollow() => isFollow = false;

    public void GetAttachPoint(out Transform? attachedTransform, out Vector3 localPoint)
        => (attachedTransform, localPoint) = (target?.Transform, localAttachPoint);

    /// <summary>Sets bodies that are dragged along, such as the other limbs of a person.</summary>
    public void SetAdditionalFollowObjects(Body[] bodies) => additionalFollowObjects = bodies;

    public void ResetAdditionalFollowObjectsDrags() => additionalFollowObjects = [];

    /// <summary>Updates the balloon for one physics step.</summary>
    public void ProceedFixedUpdate()
    {
        if (Balloon is not { } balloon || target is not { IsAlive: true } load) return;
        balloon.Hover(load.Transform, localAttachPoint);
        float delta = load.World.Clock.Delta;
        timer += delta;
        if (timer < balloon.BlowAnimationTime) return;

        float damping = 1 - delta * Math.Clamp(MathF.Abs(1 - load.Drag), 0, 1);
        float angularDamping = 1 - delta * Math.Clamp(MathF.Abs(1 - load.AngularDrag), 0, 1);
        load.Velocity *= damping;
        load.AngularVelocity *= angularDamping;
        foreach (var other in additionalFollowObjects) other.Velocity *= damping;

        var anchor = load.Transform.ToWorld(localAttachPoint);
        float missing = balloon.LiftHeight - load.Transform.Position.Y;
        float change = balloon.Acceleration * delta * accelerationMultiplier;
        balloon.LiftForce = Math.Clamp(balloon.LiftForce + (missing > 0 ? change : -change), 0,
            MostLift * -load.World.Physics.Gravity.Y);

        var way = (followPoint - anchor).Flat();
        if (isFollow && way.Length() > FollowDistance)
        {
            var pull = way * (delta * followAccelerationMultiplier);
            load.PushAt(pull, anchor, ForceMode.VelocityChange);
            foreach (var other in additionalFollowObjects)
            {
                other.Velocity = load.Velocity * damping;
                other.AngularVelocity = load.AngularVelocity * angularDamping;
                other.PushAt(pull, anchor, ForceMode.VelocityChange);
            }
        }
        // The one limb that is tied lifts the whole body, as fast as if the balloon held all of it.
        float mass = load.Mass;
        foreach (var other in additionalFollowObjects) mass += other.Mass;
        load.PushAt(Vector3.UnitY * (balloon.LiftForce * MathF.Max(1, missing) * mass), anchor, ForceMode.Force);
    }

    void IBalloonBlow.OnBlow(Balloon balloon)
    {
        ResetAdditionalFollowObjectsDrags();
        balloon.Untie();
    }
}
