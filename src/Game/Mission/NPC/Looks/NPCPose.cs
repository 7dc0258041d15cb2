using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Common.Pools;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.NPC.Looks;

/// <summary>Procedural additions to a person's clips: aiming IK, eye contact, and recoil.</summary>
public sealed class NPCPose(Animator animator) : Component, IInitable
{
    private const float RaiseSeconds = 0.25f, GazeSeconds = 0.3f;

    /// <summary>Degrees by which trunk and head give way to a shot, and the seconds after which they have done so most.</summary>
    private const float TrunkJolt = 17, HeadJolt = 14, JoltSeconds = 0.06f;

    private Vector3 aimDirection = Vector3.UnitZ, gazePoint, joltAxis;
    private float aimWeight, gazeWeight;
    private double joltedAt, talksUntil;

    public WeaponHands Hands { get; } = new(animator);

    /// <summary>Where the weapon shall point, in the world; none lowers it.</summary>
    public Vector3? Aim { get; set; }

    /// <summary>Point that he looks at; null leaves his eyes to the procedural animation.</summary>
    public Vector3? Gaze { get; set; }

    /// <summary>IK targets of a rider's hands and feet; null leaves them to the clip.</summary>
    public HumanoidIKFollowTargets? Holds { get; set; }

    public void Init() => DeInit();

    public void DeInit() => (Aim, Gaze, Holds, aimWeight, gazeWeight, joltedAt, talksUntil) = (null, null, null, 0, 0, double.NegativeInfinity, 0);

    /// <summary>Trunk and head are thrown the way a shot went, and twisted by one that hit beside the spine.</summary>
    public void Jolt(Vector3 point, Vector3 direction)
    {
        var way = Transform.DirectionToLocal(direction).Flat().Unit();
        float twist = Vector3.Cross(Transform.ToLocal(point).Flat(), way).Y / 0.2f;
        (joltAxis, joltedAt) = (Vector3.Cross(Vector3.UnitY, way) + Vector3.UnitY * Math.Clamp(twist, -1, 1), Clock.Now);
    }

    public void Talk(float seconds) => talksUntil = Clock.Now + seconds;

    protected override void OnPose(int layer)
    {
        if (layer != 0) return;
        animator.Life!.IsTalking = Clock.Now < talksUntil;
        aimWeight = Numbers.Toward(aimWeight, Aim != null ? 1 : 0, Clock.Delta / RaiseSeconds);
        gazeWeight = Numbers.Toward(gazeWeight, Gaze != null ? 1 : 0, Clock.Delta / GazeSeconds);
        aimDirection = Vector3.Lerp(aimDirection, Aim ?? Transform.Forward, Numbers.Approach(RaiseSeconds / 4, Clock.Delta)).Unit();
        gazePoint = Gaze ?? gazePoint;
        ShowJolt(animator.Skeleton!);
        if (gazeWeight > 0 && aimWeight == 0) animator.Goals.LookAt(gazePoint, gazeWeight);
        Hands.Pose(aimDirection, Numbers.SmoothStep(0, 1, aimWeight));
        if (Holds?.LeftHand is { } left) animator.Goals.Reach(Limb.LeftHand, left.Position, 1);
        if (Holds?.RightHand is { } right) animator.Goals.Reach(Limb.RightHand, right.Position, 1);
    }

    private void ShowJolt(Skeleton skeleton)
    {
        float age = (float)(Clock.Now - joltedAt) / JoltSeconds;
        if (age is <= 0 or > 8 || joltAxis == Vector3.Zero) return;
        float share = age * MathF.Exp(1 - age);
        Turn(HumanBone.Spine, TrunkJolt);
        Turn(HumanBone.Head, HeadJolt);

        void Turn(HumanBone bone, float degrees)
        {
            int node = skeleton.Find(bone);
            skeleton.SetTurn(node, Rotations.About(joltAxis, degrees * share) * skeleton.Turns[node]);
        }
    }
}
