using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Common;

/// <summary>Procedural hit reaction: trunk and head give way to a blow or a shot, whatever clip is playing.</summary>
public sealed class BodyJolt(Animator animator)
{
    /// <summary>Degrees by which trunk and head give way, and the seconds after which they have done so most.</summary>
    private const float TrunkTurn = 34, HeadTurn = 30, PeakSeconds = 0.1f;

    /// <summary>The same seconds for a shot. Each one of a burst can be told from the next.</summary>
    private const float ShotPeakSeconds = 0.075f;

    /// <summary>Share of a full twist that each blow has, and each shot: from behind the striker one sees a body turn, but hardly how it bends away.</summary>
    private const float LeastTwist = 0.6f, LeastShotTwist = 0.45f;

    private Vector3 axis;
    private float strength, peakSeconds = PeakSeconds;
    private double startedAt = double.NegativeInfinity;

    /// <summary>How far the body gives way now; 1 for a full blow at its peak.</summary>
    public float Strength => (float)(animator.Clock.Now - startedAt) / peakSeconds is > 0 and <= 8 and var age ? strength * age * MathF.Exp(1 - age) : 0;

    public void Reset() => startedAt = double.NegativeInfinity;

    /// <summary>Starts a reaction: the body is thrown the way of the hit, and twisted by one that lands beside the spine.</summary>
    /// <param name="body">The body's root.</param>
    /// <param name="point">Where it lands.</param>
    /// <param name="direction">Where it goes.</param>
    /// <param name="share">1 for a full blow.</param>
    /// <param name="isShot">Whether it is short and sharp.</param>
    public void Take(Transform body, Vector3 point, Vector3 direction, float share, bool isShot = false)
    {
        // A burst of small hits must not end the reaction to a large one.
        if (Strength > share) return;
        var way = body.DirectionToLocal(direction).Flat().Unit();
        float twist = Vector3.Cross(body.ToLocal(point).Flat(), way).Y / 0.2f;
        twist = MathF.CopySign(MathF.Max(MathF.Abs(twist), isShot ? LeastShotTwist : LeastTwist), twist);
        axis = Vector3.Cross(Vector3.UnitY, way) + Vector3.UnitY * Math.Clamp(twist, -1, 1);
        (strength, peakSeconds, startedAt) = (share, isShot ? ShotPeakSeconds : PeakSeconds, animator.Clock.Now);
    }

    /// <summary>Adds the reaction to a pose. Call it in the pose callback.</summary>
    public void Apply(Skeleton skeleton)
    {
        float share = Strength;
        if (share < 0.001f || axis == Vector3.Zero) return;
        Turn(HumanBone.Spine, TrunkTurn);
        Turn(HumanBone.Head, HeadTurn);

        void Turn(HumanBone bone, float degrees)
        {
            int node = skeleton.Find(bone);
            if (node >= 0) skeleton.SetTurn(node, Rotations.About(axis, degrees * share) * skeleton.Turns[node]);
        }
    }
}
