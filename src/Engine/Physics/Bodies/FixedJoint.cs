/*
 * Builds a rigid joint from two constraints, which Joint records and later removes.
 */
using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;

namespace Halyard.Engine.Physics;

/// <summary>A joint without any freedom of movement.</summary>
public sealed class FixedJoint : Joint
{
    private protected override void Build(RigidBody connected, RigidBody own, Vector3 anchor, Quaternion turn)
    {
        Constrain<BallSocket>(connected, own).Initialize(anchor);
        // Locks the relative rotation found now, so Settle sets the rest pose first.
        Constrain<FixedAngle>(connected, own).Initialize();
    }
}
