/*
 * Builds the blocks, boxes and ragdolls of CityPlan directly as Jitter bodies and steps them on
 * the calling thread. Add gives each body its shape and shared settings, Join ties a bone to its
 * carrier, and Neighbours then keeps such pairs from colliding. A Turn is one step of 0.02 s,
 * which the solver splits into four of 0.005 s.
 */
using System.Numerics;
using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.Dynamics.Constraints;
using Jitter2.LinearMath;

namespace Halyard.Benchmarks.Physics;

/// <summary>The same city in the solver alone.</summary>
internal sealed class BareCity : IBenchmark
{
    private readonly World world = new() { SubstepCount = 4, SolverIterations = (3, 1), SolveMode = SolveMode.Deterministic };

    public BareCity()
    {
        foreach (var (centre, size) in CityPlan.Blocks())
        {
            var block = Add(new BoxShape(size), centre);
            block.MotionType = MotionType.Static;
            // Overrides the endless time that Add has set, which is meant for the bodies that
            // move.
            block.DeactivationTime = TimeSpan.Zero;
        }
        // The mass is set after Add has attached the shape, since attaching one works the mass out
        // anew.
        for (int i = 0; i < CityPlan.Boxes; i++) Add(new BoxShape(1), CityPlan.Box(i)).SetMassInertia(10);
        for (int i = 0; i < CityPlan.Ragdolls; i++)
        {
            var bodies = new RigidBody[CityPlan.Bones.Length];
            for (int j = 0; j < bodies.Length; j++)
            {
                var bone = CityPlan.Bones[j];
                var middle = CityPlan.Feet(i) + bone.Middle;
                bodies[j] = Add(new CapsuleShape(bone.Radius, 2 * bone.Half), middle);
                bodies[j].SetMassInertia(bone.Mass);
                // CityPlan lists a carrier before the bones it carries, so its body exists by now.
                // The root has carrier -1 and gets no joint.
                if (bone.Carrier >= 0) Join(bodies[bone.Carrier], bodies[j], bone, middle + bone.Anchor(CityPlan.Bones[bone.Carrier]));
            }
        }
        world.BroadPhaseFilter = new Neighbours();
    }

    public void Turn() => world.Step(0.02f, multiThread: false);

    public void Dispose() => world.Dispose();

    private RigidBody Add(RigidBodyShape shape, Vector3 centre)
    {
        var body = world.CreateRigidBody();
        body.Position = centre;
        body.AddShape(shape);
        body.Friction = 0.6f;
        body.Damping = (0, 0.001f);
        // Without this, bodies that have come to rest would fall asleep and later turns would
        // measure less work.
        body.DeactivationTime = TimeSpan.MaxValue;
        return body;
    }

    private void Join(RigidBody carrier, RigidBody bone, CityPlan.Bone plan, Vector3 anchor)
    {
        world.CreateConstraint<BallSocket>(carrier, bone).Initialize(anchor);
        // A swing of 0 marks a hinge: an elbow with twist 140 bends from 0 to 140 degrees about X.
        // Others get a cone and a twist to both sides, such as 30 and -20 to 20 for the chest.
        if (plan.Swing == 0)
        {
            world.CreateConstraint<HingeAngle>(carrier, bone).Initialize(JVector.UnitX, AngularLimit.FromDegree(0, plan.Twist));
            return;
        }
        world.CreateConstraint<ConeLimit>(carrier, bone).Initialize(JVector.UnitY, AngularLimit.FromDegree(0, plan.Swing));
        world.CreateConstraint<TwistAngle>(carrier, bone).Initialize(JVector.UnitY, JVector.UnitY, AngularLimit.FromDegree(-plan.Twist, plan.Twist));
    }

    /// <summary>Jointed bones overlap and must not collide: the least that any game needs.</summary>
    private sealed class Neighbours : Jitter2.Collision.IBroadPhaseFilter
    {
        public bool Filter(Jitter2.Collision.IDynamicTreeProxy a, Jitter2.Collision.IDynamicTreeProxy b)
        {
            var (first, second) = (((RigidBodyShape)a).RigidBody, ((RigidBodyShape)b).RigidBody);
            // A constraint is listed with both of its bodies, so those of the first are enough.
            // Only direct pairs are left out: the two thighs share a carrier but can still touch
            // each other.
            foreach (var constraint in first.Constraints)
                if (constraint.Body1 == second || constraint.Body2 == second) return false;
            return true;
        }
    }
}
