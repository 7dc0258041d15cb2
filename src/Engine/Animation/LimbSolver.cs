using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Animation;

/// <summary>Two-bone IK for arms and legs.</summary>
internal static class LimbSolver
{
    /// <summary>The largest extension of a limb: the last millimetres to fully straight would make the joint snap.</summary>
    private const float Stretch = 0.998f;

    /// <summary>Bends a limb so that its end reaches a target. All positions are in model space.</summary>
    /// <param name="skeleton">The body.</param>
    /// <param name="upper">Thigh or upper arm; shin or forearm and then foot or hand follow.</param>
    /// <param name="lower">Shin or forearm.</param>
    /// <param name="end">Foot or hand; it keeps its turn.</param>
    /// <param name="target">Where the end shall be.</param>
    /// <param name="side">Where the joint points when the limb is straight: ahead for knees, back for elbows.</param>
    /// <param name="hint">A place toward which the joint points.</param>
    /// <param name="hintWeight">How much the hint counts.</param>
    public static void Bend(Skeleton skeleton, int upper, int lower, int end, Vector3 target, Vector3 side, Vector3 hint = default, float hintWeight = 0)
    {
        Vector3 root = skeleton.Places[upper], joint = skeleton.Places[lower], tip = skeleton.Places[end];
        float first = Vector3.Distance(root, joint), second = Vector3.Distance(joint, tip);
        var oldWay = (tip - root).Unit();
        var way = (target - root).Unit();
        if (way == Vector3.Zero || oldWay == Vector3.Zero) return;

        // The nearly straight limb has no direction of its own to bend to, so a little of the natural one is always mixed in.
        var oldPole = (joint - root + side * (0.04f * first)).Along(oldWay).Unit();
        var pole = Vector3.Transform(oldPole, Rotations.Between(oldWay, way));
        if (hintWeight > 0) pole = Vector3.Lerp(pole, (hint - root).Along(way).Unit(), hintWeight).Along(way).Unit();

        float length = Math.Clamp(Vector3.Distance(target, root), MathF.Abs(first - second) + 0.01f, (first + second) * Stretch);
        float along = (first * first - second * second + length * length) / (2 * length);
        var newJoint = root + way * along + pole * MathF.Sqrt(MathF.Max(0, first * first - along * along));
        var newTip = root + way * length;

        // Both bones turn in one plane, as a hinge lets them, so neither can twist.
        Vector3 oldHinge = Vector3.Cross(oldWay, oldPole), hinge = Vector3.Cross(way, pole);
        var endTurn = skeleton.Turns[end];
        var upperTurn = Turn(joint - root, oldHinge, newJoint - root, hinge) * skeleton.Turns[upper];
        var lowerTurn = Turn(tip - joint, oldHinge, newTip - newJoint, hinge) * skeleton.Turns[lower];
        skeleton.SetTurns(upper, upperTurn, lower, lowerTurn, end, endTurn);
    }

    /// <summary>The rotation that takes a bone and its hinge axis to new directions.</summary>
    private static Quaternion Turn(Vector3 bone, Vector3 hinge, Vector3 newBone, Vector3 newHinge)
        => Frame(newBone, newHinge) * Quaternion.Conjugate(Frame(bone, hinge));

    private static Quaternion Frame(Vector3 bone, Vector3 hinge) => Rotations.Look(hinge.Along(bone.Unit()), bone);
}
