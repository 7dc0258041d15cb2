using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Halyard.Engine.Physics;

/// <summary>A ball joint with swing and twist limits, like a shoulder, a hip or a neck.</summary>
public sealed class BallJoint : Joint
{
    /// <summary>The twist axis, along the limb, in the object's local space.</summary>
    public Vector3 Axis { get; set => Change(ref field, value); } = Vector3.UnitY;

    /// <summary>Swing limit in degrees: how far the limb may lean away from its rest direction.</summary>
    public float Swing { get; set => Change(ref field, value); } = 180;

    /// <summary>Twist limit in degrees to either side.</summary>
    public float Twist { get; set => Change(ref field, value); } = 180;

    private protected override void Build(RigidBody connected, RigidBody own, Vector3 anchor, Quaternion turn)
    {
        var axis = Vector3.Transform(Axis, turn);
        Constrain<BallSocket>(connected, own).Initialize(anchor);
        if (Swing < 180)
        {
            var cone = Constrain<ConeLimit>(connected, own);
            cone.Initialize(axis, AngularLimit.FromDegree(0, Swing));
            cone.Softness = LimitSoftness;
        }
        if (Twist < 180)
        {
            var twist = Constrain<TwistAngle>(connected, own);
            twist.Initialize(axis, axis, AngularLimit.FromDegree(-Twist, Twist));
            twist.Softness = LimitSoftness;
        }
        Resist(connected, own);
    }
}
