/*
 * Turns a skeleton into the linked rigid bodies with which a ragdoll falls. Build first bends the
 * skeleton into the pose from which the joint limits count, then gives each part a child object
 * with a collider, a body and, below the hips, a joint to its parent's body. It fills bodies and
 * boneTurns by part index, so parents must precede their children in the list. The skeleton passed
 * in stays bent.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;

namespace Halyard.Engine.Animation;

/// <summary>Creates the rigid bodies and joints of a <see cref="Ragdoll"/>, in the middle of the joints' limits.</summary>
internal static class RagdollBuilder
{
    private static readonly SurfaceMaterial Cloth = new(0.5f);

    public static void Build(Skeleton skeleton, SceneObject into, Body[] bodies, Quaternion[] boneTurns)
    {
        var parts = RagdollPart.All;
        foreach (var part in parts) Bend(skeleton, part);
        for (int i = 0; i < parts.Length; i++)
        {
            var part = parts[i];
            int node = skeleton.Find(part.Bone);
            if (node < 0) throw new InvalidOperationException($"The model \"{skeleton.Plan.Model.Name}\" has no bone \"{part.Bone.NodeName()}\" to fall with.");
            // A limb lies along the y axis of its body, so that a capsule fits it.
            var way = part.End is { } end ? skeleton.Places[skeleton.Find(end)] - skeleton.Places[node] : Vector3.UnitY;
            var turn = part.End != null ? Rotations.Look(Vector3.UnitZ.Along(way.Unit()), way) : skeleton.Turns[node];
            // Body rotation times this gives the bone's rotation; its conjugate leads from bone to
            // body when a fall begins.
            boneTurns[i] = Quaternion.Conjugate(turn) * skeleton.Turns[node];

            var limb = into.AddChild(part.Bone.NodeName());
            limb.Transform.LocalPosition = skeleton.Places[node];
            limb.Transform.LocalRotation = turn;
            AddShape(limb, part, way.Length(), skeleton.Size);
            // Mass grows with volume: at size 2 the hips weigh 13 * 8 = 104 kg.
            bodies[i] = limb.Add(new Body
            {
                Mass = part.Mass * MathF.Pow(skeleton.Size, 3), AngularDrag = 0.2f, Drag = 0.02f, RestSeconds = 0.4f, IsRolledOver = true,
            });
            if (part.Parent >= 0) AddJoint(limb, part, bodies[part.Parent], Vector3.Transform(AxisOf(skeleton, part), Quaternion.Conjugate(turn)));
        }
    }

    private static void Bend(Skeleton skeleton, RagdollPart part)
    {
        int node = skeleton.Find(part.Bone);
        // A missing bone is passed over here, so that Build can name it in its exception.
        if (node < 0) return;
        skeleton.SetTurn(node, Rotations.About(AxisOf(skeleton, part), part.Bend) * skeleton.Turns[node]);
    }

    /// <summary>The hinge axis about which a positive angle leans a part forward, bends a knee back or an elbow forward.</summary>
    private static Vector3 AxisOf(Skeleton skeleton, RagdollPart part)
    {
        var axis = Vector3.UnitX;
        // The cross product mirrors itself between the arms: a forearm along +X gets the axis -Y,
        // one along -X gets +Y, and a positive angle swings both toward +Z.
        if (part.Bone is HumanBone.LeftLowerArm or HumanBone.RightLowerArm)
            axis = Vector3.Cross(skeleton.Plan.RestShifts[skeleton.Find(part.End!.Value)], Vector3.UnitZ).Unit();
        return Vector3.Transform(axis, skeleton.Turns[skeleton.ParentOf(skeleton.Find(part.Bone))]);
    }

    private static void AddShape(SceneObject limb, RagdollPart part, float length, float size)
    {
        float radius = part.Radius * size;
        if (part.End == null) limb.Add(new BoxCollider { Centre = new(0, part.Middle * size, 0), Size = part.Box * size, Material = Cloth });
        else limb.Add(new CapsuleCollider { Centre = new(0, length / 2, 0), Radius = radius, Height = length + radius, Material = Cloth });
    }

    private static void AddJoint(SceneObject limb, RagdollPart part, Body parent, Vector3 hinge)
    {
        // Limits count from the bend: an elbow made at 60 degrees with -58 to 75 moves between 2
        // and 135.
        if (part.Hinge != null) limb.Add(new HingeJoint { Connected = parent, Axis = hinge, Limit = part.Hinge, Friction = 1 });
        else limb.Add(new BallJoint { Connected = parent, Axis = Vector3.UnitY, Swing = part.Swing, Twist = part.Twist, Friction = 2 });
    }
}
