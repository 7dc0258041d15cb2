/*
 * Builds the city of CityPlan as a scene of objects with colliders, bodies and joints, with the
 * masses and joint limits that BareCity uses. The constructor loads the scene, plays one frame and
 * then keeps the moving bodies awake. Each Turn plays a whole world frame of 0.02 s, so it carries
 * the engine's own work on top of the solver's.
 */
using Halyard.Engine;
using Halyard.Engine.Physics;

namespace Halyard.Benchmarks.Physics;

/// <summary>The city as the game has it: scene objects with bodies and colliders.</summary>
internal sealed class LayeredCity : IBenchmark
{
    private readonly World world = new();

    public LayeredCity()
    {
        world.Scenes.Register(new("City", scene =>
        {
            foreach (var (centre, size) in CityPlan.Blocks())
            {
                var block = scene.AddObject("Block");
                block.Transform.Position = centre;
                block.Add(new BoxCollider { Size = size });
            }
            for (int i = 0; i < CityPlan.Boxes; i++)
            {
                var box = scene.AddObject("Box");
                box.Transform.Position = CityPlan.Box(i);
                box.Add(new Body { Mass = 10 });
                box.Add(new BoxCollider());
            }
            for (int i = 0; i < CityPlan.Ragdolls; i++)
            {
                var bodies = new Body[CityPlan.Bones.Length];
                for (int j = 0; j < bodies.Length; j++)
                {
                    var bone = CityPlan.Bones[j];
                    var thing = scene.AddObject("Bone");
                    thing.Transform.Position = CityPlan.Feet(i) + bone.Middle;
                    bodies[j] = thing.Add(new Body { Mass = bone.Mass });
                    // Height includes the round ends, while the solver's capsule in BareCity takes
                    // the straight part alone: the chest is 2 * (0.1 + 0.14) = 0.48 here and 0.2
                    // there.
                    thing.Add(new CapsuleCollider { Radius = bone.Radius, Height = 2 * (bone.Half + bone.Radius) });
                    if (bone.Carrier < 0) continue;
                    // The anchor stays relative to the bone's middle, whereas BareCity adds the
                    // middle to get a place in the world.
                    var anchor = bone.Anchor(CityPlan.Bones[bone.Carrier]);
                    if (bone.Swing > 0) thing.Add(new BallJoint { Connected = bodies[bone.Carrier], Anchor = anchor, Swing = bone.Swing, Twist = bone.Twist });
                    else thing.Add(new HingeJoint { Connected = bodies[bone.Carrier], Anchor = anchor, Axis = new(1, 0, 0), Limit = (0, bone.Twist) });
                }
            }
        }));
        world.Scenes.Load("City", Engine.Scenes.LoadMode.Alone);
        world.Frame(0.02);
        // This goes through the solver's own bodies, so it has to follow the loading and the first
        // frame. The pattern passes over solids without a Body, such as the blocks.
        foreach (var rigid in world.Physics.Solver.RigidBodies)
            if (rigid.Tag is Solid { Body: not null }) rigid.DeactivationTime = TimeSpan.MaxValue;
    }

    public void Turn() => world.Frame(0.02);

    public void Dispose() => world.Dispose();
}
