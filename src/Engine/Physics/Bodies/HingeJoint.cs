using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Halyard.Engine.Physics;

/// <summary>A joint that rotates about one axis, like a door, a knee or a turret.</summary>
public sealed class HingeJoint : Joint
{
    /// <summary>The hinge axis in the object's local space.</summary>
    public Vector3 Axis { get; set => Change(ref field, value); } = Vector3.UnitY;

    /// <summary>Angle limits in degrees from the rest pose. Unset: no limit.</summary>
    public (float From, float To)? Limit { get; set => Change(ref field, value); }

    private protected override void Build(RigidBody connected, RigidBody own, Vector3 anchor, Quaternion turn)
    {
        var axis = Vector3.Transform(Axis, turn);
        Constrain<BallSocket>(connected, own).Initialize(anchor);
        var range = Limit is { } limit ? AngularLimit.FromDegree(limit.From, limit.To) : AngularLimit.Full;
        var hinge = Constrain<HingeAngle>(connected, own);
        hinge.Initialize(axis, range);
        hinge.LimitSoftness = LimitSoftness;
        Resist(connected, own);
    }
}
