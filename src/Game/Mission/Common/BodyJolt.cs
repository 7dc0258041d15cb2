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

    private Vector3 axis;
    private float strength;
    private double startedAt = double.NegativeInfinity;

    public void Reset() => startedAt = double.NegativeInfinity;

    /// <summary>Starts a reaction: the body is thrown the way of the hit, and twisted by one that lands beside the spine.</summary>
    /// <param name="body">The body's root.</param>
    /// <param name="point">Where it lands.</param>
    /// <param name="direction">Where it goes.</param>
    /// <param name="share">1 for a full blow.</param>
    public void Take(Transform body, Vector3 point, Vector3 direction, float share)
    {
        // A burst of small hits must not end the reaction to a large one.
        if (StrengthNow() > share) return;
        var way = body.DirectionToLocal(direction).Flat().Unit();
        float twist = Vector3.Cross(body.ToLocal(point).Flat(), way).Y / 0.2f;
        axis = Vector3.Cross(Vector3.UnitY, way) + Vector3.UnitY * Math.Clamp(twist, -1, 1);
        (strength, startedAt) = (share, animator.Clock.Now);
    }

    /// <summary>Adds the reaction to a pose. Call it in the pose callback.</summary>
    public void Apply(Skeleton skeleton)
    {
        float share = StrengthNow();
        if (share < 0.001f || axis == Vector3.Zero) return;
        Turn(HumanBone.Spine, TrunkTurn);
        Turn(HumanBone.Head, HeadTurn);

        void Turn(HumanBone bone, float degrees)
        {
            int node = skeleton.Find(bone);
            if (node >= 0) skeleton.SetTurn(node, Rotations.About(axis, degrees * share) * skeleton.Turns[node]);
        }
    }

    private float StrengthNow()
    {
        float age = (float)(animator.Clock.Now - startedAt) / PeakSeconds;
        return age is <= 0 or > 8 ? 0 : strength * age * MathF.Exp(1 - age);
    }
}
