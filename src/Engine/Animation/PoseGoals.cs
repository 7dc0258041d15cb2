using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Animation;

public enum Limb { LeftHand, RightHand, LeftFoot, RightFoot }

/// <summary>
/// Targets for inverse kinematics (IK): where hands, feet and eyes shall be, whatever the clips do. Set them in the pose callback; they hold until
/// the next one. Positions and rotations are in world space. A hand is where it holds things, a foot is its sole below the ankle.
/// </summary>
public sealed class PoseGoals
{
    private const float MostSideways = 75, MostUpAndDown = 50;

    private readonly Goal[] goals = new Goal[4];
    private Vector3 lookPoint;
    private float lookWeight;
    private float lookBodyWeight;

    private struct Goal
    {
        public Vector3 Place, Hint;
        public Quaternion Turn;
        public float PlaceWeight, TurnWeight, HintWeight;
    }

    public void Reach(Limb limb, Vector3 place, float weight = 1)
    {
        ref var goal = ref goals[(int)limb];
        goal.Place = place;
        goal.PlaceWeight = Math.Clamp(weight, 0, 1);
    }

    public void Turn(Limb limb, Quaternion turn, float weight = 1)
    {
        ref var goal = ref goals[(int)limb];
        goal.Turn = turn;
        goal.TurnWeight = Math.Clamp(weight, 0, 1);
    }

    /// <summary>Sets a pole target: the elbow or knee points toward it.</summary>
    public void Hint(Limb limb, Vector3 place, float weight = 1)
    {
        ref var goal = ref goals[(int)limb];
        goal.Hint = place;
        goal.HintWeight = Math.Clamp(weight, 0, 1);
    }

    /// <summary>Turns head and eyes to a point within the neck's limits; the spine takes over a share of the rotation.</summary>
    public void LookAt(Vector3 point, float weight = 1, float bodyWeight = 0)
    {
        lookPoint = point;
        lookWeight = Math.Clamp(weight, 0, 1);
        lookBodyWeight = Math.Clamp(bodyWeight, 0, 1);
    }

    internal void Clear()
    {
        Array.Clear(goals);
        lookWeight = 0;
        lookBodyWeight = 0;
    }

    internal void Apply(Skeleton skeleton, Transform body)
    {
        if (lookWeight > 0 || lookBodyWeight > 0) Look(skeleton, body.ToLocal(lookPoint));
        for (int i = 0; i < goals.Length; i++)
            if (goals[i].PlaceWeight > 0 || goals[i].TurnWeight > 0) Move(skeleton, body, (Limb)i, goals[i]);
    }

    private void Look(Skeleton skeleton, Vector3 point)
    {
        int head = skeleton.Find(HumanBone.Head), neck = skeleton.Find(HumanBone.Neck);
        if (head < 0 || neck < 0) return;
        var way = point - skeleton.Places[head];
        float level = MathF.Sqrt(way.X * way.X + way.Z * way.Z);
        float yaw = Math.Clamp(way.Yaw(), -MostSideways, MostSideways);
        float pitch = Math.Clamp(-MathF.Atan2(way.Y, level) * (180 / MathF.PI), -MostUpAndDown, MostUpAndDown);

        // The back turns without leaning: a leaning back would throw the hands about.
        float back = yaw * lookBodyWeight;
        TurnBy(skeleton, HumanBone.Spine, Rotations.Yaw(back / 2));
        TurnBy(skeleton, HumanBone.Chest, Rotations.Yaw(back / 2));
        var wanted = Rotations.Euler(pitch, yaw, 0);
        var turn = wanted * Quaternion.Conjugate(skeleton.Turns[head]);
        skeleton.SetTurn(neck, Quaternion.Slerp(Quaternion.Identity, turn, 0.4f * lookWeight) * skeleton.Turns[neck]);
        skeleton.SetTurn(head, Quaternion.Slerp(skeleton.Turns[head], wanted, lookWeight));
    }

    private static void TurnBy(Skeleton skeleton, HumanBone bone, Quaternion turn)
    {
        int node = skeleton.Find(bone);
        if (node >= 0) skeleton.SetTurn(node, turn * skeleton.Turns[node]);
    }

    private static void Move(Skeleton skeleton, Transform body, Limb limb, in Goal goal)
    {
        bool isHand = limb is Limb.LeftHand or Limb.RightHand;
        int side = limb is Limb.LeftHand or Limb.LeftFoot ? 0 : 1;
        int upper = skeleton.Find((isHand ? HumanBone.LeftUpperArm : HumanBone.LeftUpperLeg) + side);
        int lower = skeleton.Find((isHand ? HumanBone.LeftLowerArm : HumanBone.LeftLowerLeg) + side);
        int end = skeleton.Find((isHand ? HumanBone.LeftHand : HumanBone.LeftFoot) + side);
        if (upper < 0 || lower < 0 || end < 0) return;

        // What touches the goal is not the joint itself, but a point beyond it.
        var (tip, tipTurn) = isHand ? skeleton.GripOf(side) : skeleton.Sole;
        var endTurn = skeleton.Turns[end];
        if (goal.TurnWeight > 0)
        {
            var wanted = Quaternion.Conjugate(body.Rotation) * goal.Turn * Quaternion.Conjugate(tipTurn);
            endTurn = Quaternion.Slerp(endTurn, wanted, goal.TurnWeight);
        }
        if (goal.PlaceWeight > 0)
        {
            var target = body.ToLocal(goal.Place) - Vector3.Transform(tip, endTurn);
            target = Vector3.Lerp(skeleton.Places[end], target, goal.PlaceWeight);
            var hint = goal.HintWeight > 0 ? body.ToLocal(goal.Hint) : default;
            LimbSolver.Bend(skeleton, upper, lower, end, target, isHand ? -Vector3.UnitZ : Vector3.UnitZ, hint, goal.HintWeight);
        }
        skeleton.SetTurn(end, endTurn);
    }
}
