/*
 * Builds a ragdoll of capsule bodies and joints in a test world and measures how well the joints
 * hold. A single table describes the bones, and the body at an index belongs to the table row at
 * the same index. Build returns the bodies in that order, and LoosestJoint reads the table again,
 * so it needs the whole array in the order in which it came.
 */
using System.Numerics;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Tests.Physics;

/// <summary>Eleven bones, held together as those of a person are.</summary>
internal static class Ragdoll
{
    // Middle, half length, radius, mass, bone that carries it, swing (0 for a hinge) and twist or bend in degrees.
    private static readonly (string Name, Vector3 Middle, float Half, float Radius, float Mass, int Carrier, float Swing, float Twist)[] Bones =
    [
        ("Hips", new(0, 1, 0), 0.05f, 0.13f, 15, -1, 0, 0),
        ("Chest", new(0, 1.35f, 0), 0.1f, 0.14f, 20, 0, 30, 20),
        ("Head", new(0, 1.72f, 0), 0.02f, 0.1f, 5, 1, 40, 40),
        ("Left arm", new(-0.25f, 1.3f, 0), 0.1f, 0.05f, 3, 1, 90, 30),
        ("Left hand", new(-0.25f, 1, 0), 0.1f, 0.045f, 2, 3, 0, 140),
        ("Right arm", new(0.25f, 1.3f, 0), 0.1f, 0.05f, 3, 1, 90, 30),
        ("Right hand", new(0.25f, 1, 0), 0.1f, 0.045f, 2, 5, 0, 140),
        ("Left thigh", new(-0.1f, 0.7f, 0), 0.13f, 0.07f, 7, 0, 60, 20),
        ("Left shin", new(-0.1f, 0.28f, 0), 0.13f, 0.06f, 4, 7, 0, 130),
        ("Right thigh", new(0.1f, 0.7f, 0), 0.13f, 0.07f, 7, 0, 60, 20),
        ("Right shin", new(0.1f, 0.28f, 0), 0.13f, 0.06f, 4, 9, 0, 130),
    ];

    public static Body[] Build(TestWorld test, Vector3 feet)
    {
        // A carrier has to stand above its bones in the table, since its body is taken from this
        // array while the joints are made.
        var bodies = new Body[Bones.Length];
        var root = test.AddObject("Ragdoll");
        root.Transform.Position = feet;
        test.World.Build(() =>
        {
            for (int i = 0; i < Bones.Length; i++)
            {
                var (name, middle, half, radius, mass, carrier, swing, twist) = Bones[i];
                var bone = root.AddChild(name);
                bone.Transform.LocalPosition = middle;
                bodies[i] = bone.Add(new Body { Mass = mass });
                bone.Add(new CapsuleCollider { Radius = radius, Height = 2 * (half + radius) });
                if (carrier < 0) continue;
                // The joint sits at the tip of the capsule that faces the carrier. The head at
                // 1.72 is above the chest at 1.35, so its anchor is -0.02 - 0.1 = -0.12, its lower
                // tip.
                var anchor = new Vector3(0, middle.Y > Bones[carrier].Middle.Y ? -half - radius : half + radius, 0);
                if (swing > 0) bone.Add(new BallJoint { Connected = bodies[carrier], Anchor = anchor, Swing = swing, Twist = twist, Friction = 2 });
                else bone.Add(new HingeJoint { Connected = bodies[carrier], Anchor = anchor, Axis = Vector3.UnitX, Limit = (0, twist), Friction = 1 });
            }
        });
        return bodies;
    }

    /// <summary>
    /// Moves all bones by the same offset, so the gaps between them stay as they were.
    /// </summary>
    public static void Lift(Body[] bones, float height)
    {
        foreach (var bone in bones) bone.Transform.Position += new Vector3(0, height, 0);
    }

    /// <summary>How far apart the two ends of a joint are at worst.</summary>
    public static float LoosestJoint(Body[] bones)
    {
        float loosest = 0;
        // Starts at 1 because the hips have no carrier, and -1 would be no index.
        for (int i = 1; i < bones.Length; i++)
        {
            var (_, middle, half, radius, _, carrier, _, _) = Bones[i];
            var end = new Vector3(0, middle.Y > Bones[carrier].Middle.Y ? -half - radius : half + radius, 0);
            var own = bones[i].Transform.ToWorld(end);
            // The same point as the carrier sees it, which holds because the bones are built
            // without rotation. For the head that is 1.72 - 0.12 - 1.35 = 0.25 above the middle of
            // the chest.
            var other = bones[carrier].Transform.ToWorld(middle + end - Bones[carrier].Middle);
            loosest = MathF.Max(loosest, Vector3.Distance(own, other));
        }
        return loosest;
    }
}
