using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Animation;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>IK targets of the arms that hold a weapon, in the space of the body's model.</summary>
/// <param name="WeaponPivot">The point about which the weapon turns.</param>
/// <param name="RightHandPoint">The weapon's grip.</param>
/// <param name="RightElbowPoint">A hint for the elbow.</param>
/// <param name="LeftHandPoint">On the weapon, or where the clip leads it meanwhile.</param>
public readonly record struct WeaponIKPoints(Vector3 WeaponPivot, Vector3 RightHandPoint, Vector3 RightElbowPoint, Vector3 LeftHandPoint);

/// <summary>
/// Aims a gun in the hands of any person on foot. The clips of its <see cref="WeaponHold"/> point it straight ahead; from there the back bends half
/// the way to the aim, the arms turn the rest, and the left hand goes to the weapon's own grip.
/// </summary>
public sealed class WeaponHands(Animator animator)
{
    /// <summary>Distance from the shoulders to the muzzle at stretched arms, in metres.</summary>
    public const float WeaponReach = 1;

    private const float BackShare = 0.55f, LookAtPointDistance = 100;

    /// <summary>How far down a lowered weapon points, in degrees, and the rate at which it goes there in degrees a second.</summary>
    private const float LowAngle = 38, LowerSpeed = 300;

    /// <summary>How far the hands come closer to the body before a wall, and with a lowered weapon, in metres.</summary>
    private const float MostDrawnIn = 0.38f, LowDrawnIn = 0.13f;

    /// <summary>Rates at which they do, and at which they come up over a cover, in metres a second.</summary>
    private const float DrawSpeed = 1.5f, RiseSpeed = 2.5f;

    /// <summary>Offset in metres of an aimed pistol from where its clips hold it: beside his face, so that one sees it from behind.</summary>
    private static readonly Vector3 HandgunOffset = new(0.16f, -0.1f, 0.02f);

    /// <summary>The same while somebody reloads: his back would hide from the player what his hands do.</summary>
    private static readonly Vector3 ReloadOffset = new(0.15f, 0.04f, 0.06f);

    /// <summary>Seconds in which the hands go there.</summary>
    private const float ReloadOffsetTime = 0.25f;

    /// <summary>How far down a weapon points as he draws it, in degrees, and the seconds in which it comes up.</summary>
    private const float DrawAngle = 50, DrawTime = 0.25f;

    /// <summary>Seconds in which the left hand finds or leaves the weapon.</summary>
    private const float GripTime = 0.12f;

    /// <summary>Settings of whoever has not held a gun yet.</summary>
    private static readonly WeaponIKSettings UsualSettings = new();

    /// <summary>The state in which a layer shows nothing.</summary>
    private const string FreeState = "Free";

    private static readonly int TwoHandedHash = AnimationName.Hash("TwoHanded");
    private static readonly int BothHandsTag = AnimationName.Hash("BothHands"), ReloadTag = AnimationName.Hash("Reload");
    private static readonly int NeedsArmsTag = AnimationName.Hash("NeedsArms");

    private WeaponModelHelper? model;
    private WeaponIKSettings settings = UsualSettings;
    private double lastShootTime = double.NegativeInfinity;
    private float lowered;
    private float drawnIn;
    private float leftGrip;
    private float reloading;
    private float drawing;

    public RotateLimiter RotationLimiter { get; private set; } = new(0);

    /// <summary>The room before the shoulders, in metres. Where the weapon has less it is drawn in, and still points where he aims.</summary>
    public float Room { get; set; } = WeaponReach;

    /// <summary>How far the weapon is to be held higher than usual, in metres, and how far it is by now.</summary>
    public float Rise { get; set; }

    public float Risen { get; private set; }

    /// <summary>Offset in metres of an aimed two-handed weapon from where its clips hold it.</summary>
    public Vector3 RifleOffset { get; set; }

    /// <summary>Whether the weapon points to the ground, as of somebody who waits for his turn.</summary>
    public bool IsLowered { get; set; }

    /// <summary>Whether the weapon is shown. While it is hidden, the arms swing freely.</summary>
    public bool IsShown { get; set; } = true;

    /// <summary>Puts the clips of a gun into the animator's weapon slots. None frees the hands.</summary>
    /// <param name="weaponModel">Any copy of the gun's model.</param>
    /// <param name="reloadSeconds">The reload clip is paced to take as long.</param>
    /// <param name="ikSettings">In place of those of the model's hold.</param>
    /// <param name="reloadClip">In place of that of the model's hold.</param>
    public void Take(WeaponModelHelper? weaponModel, float reloadSeconds = 1, WeaponIKSettings? ikSettings = null, string? reloadClip = null)
    {
        bool isOther = model != weaponModel;
        model = weaponModel;
        animator.Set(TwoHandedHash, model?.Hold.Carry != null);
        if (model?.Hold is not { } hold) return;
        settings = ikSettings ?? hold.IKSettings;
        if (isOther) (RotationLimiter, drawing) = (settings.RotationLimiter.Clone(), 1);
        animator.SetClip("WeaponAim", hold.Aim);
        animator.SetClip("WeaponShoot", hold.Shoot);
        animator.SetClip("WeaponCarry", hold.Carry);
        animator.SetClip("WeaponReload", reloadClip ?? hold.Reload);
        animator.Set(HumanoidAnimationsContainer.WeaponReloadSpeedHash, (animator.GetClip("WeaponReload")?.Seconds ?? 1) / reloadSeconds);
    }

    /// <summary>Throws the weapon back, as a shot does. It is up by then.</summary>
    public void Kick() => (lastShootTime, drawing) = (animator.Clock.Now, 0);

    /// <summary>Poses the hands. Call it in the pose callback, also while the weapon is only carried.</summary>
    /// <param name="aimDirection">In the world.</param>
    /// <param name="aimWeight">How far the weapon follows the aim, from 0 to 1.</param>
    /// <param name="lookWeight">The same for the head; -1 takes the weapon's.</param>
    public void Pose(Vector3 aimDirection, float aimWeight, float lookWeight = -1)
    {
        if (model == null || animator is not { Skeleton: { } skeleton, Renderer.Transform: { } figure }) return;
        animator.Set(TwoHandedHash, model.Hold.Carry != null && IsShown && !AreArmsBusy());
        leftGrip = Numbers.Toward(leftGrip, FindLeftGrip(), animator.Clock.Delta / GripTime);
        bool isReloading = animator.State(animator.LayerCount - 1).TagHash == ReloadTag;
        reloading = Numbers.Toward(reloading, isReloading ? 1 : 0, animator.Clock.Delta / ReloadOffsetTime);
        drawing = Numbers.Toward(drawing, 0, animator.Clock.Delta / DrawTime);
        if (lookWeight < 0) lookWeight = aimWeight;
        if (aimWeight <= 0 && leftGrip <= 0 && lookWeight <= 0 && reloading <= 0) return;

        var aim = Rotations.Look(figure.DirectionToLocal(aimDirection));
        RotationLimiter.ClampRotation(Quaternion.Identity, ref aim, out _);
        var bend = Quaternion.Slerp(Quaternion.Identity, aim, BackShare * aimWeight);
        BendBack(skeleton, bend);

        float sinceShot = (float)(animator.Clock.Now - lastShootTime);
        float kick = sinceShot < settings.GetScatterIKWeightCurveLength() ? settings.ScatterIKWeightCurve[sinceShot] : 0;
        lowered = Numbers.Toward(lowered, IsLowered ? LowAngle : 0, LowerSpeed * animator.Clock.Delta);
        float wantedIn = IsLowered ? LowDrawnIn : MathF.Min(WeaponReach - Room, MostDrawnIn);
        drawnIn = Numbers.Toward(drawnIn, wantedIn, DrawSpeed * animator.Clock.Delta);
        Risen = Numbers.Toward(Risen, Rise, RiseSpeed * animator.Clock.Delta);
        var wanted = Quaternion.Slerp(Quaternion.Identity, aim * Rotations.Euler(lowered - settings.IKRecoilLift * kick, 0, 0), aimWeight);
        var turn = Rotations.Euler(DrawAngle * Numbers.SmoothStep(0, 1, drawing), 0, 0) * wanted * Quaternion.Conjugate(bend);
        var shift = Vector3.Transform(Vector3.UnitZ, aim) * (-aimWeight * (drawnIn + settings.IKRecoilShift * kick));

        int right = skeleton.Find("Grip.R"), left = skeleton.Find("Grip.L");
        shift += Vector3.UnitY * (aimWeight * Risen);
        shift += aimWeight * (model.Hold.Carry == null ? HandgunOffset : RifleOffset);
        shift += Numbers.SmoothStep(0, 1, reloading) * ReloadOffset;
        var points = FindPoints(skeleton, right, left, turn, shift);
        var goals = animator.Goals;
        goals.Reach(Limb.RightHand, figure.ToWorld(points.RightHandPoint));
        goals.Turn(Limb.RightHand, figure.Rotation * turn * skeleton.Turns[right]);
        goals.Hint(Limb.RightHand, figure.ToWorld(points.RightElbowPoint), aimWeight);
        goals.Reach(Limb.LeftHand, figure.ToWorld(points.LeftHandPoint));
        goals.Turn(Limb.LeftHand, figure.Rotation * turn * skeleton.Turns[left]);
        // A reload turns the head to the weapon.
        if (lookWeight > 0) goals.LookAt(figure.ToWorld(points.WeaponPivot) + aimDirection * LookAtPointDistance, lookWeight);
    }

    private static void BendBack(Skeleton skeleton, Quaternion bend)
    {
        var half = Quaternion.Slerp(Quaternion.Identity, bend, 0.5f);
        foreach (var bone in (ReadOnlySpan<HumanBone>)[HumanBone.Spine, HumanBone.Chest])
            skeleton.SetTurn(skeleton.Find(bone), half * skeleton.Turns[skeleton.Find(bone)]);
    }

    private WeaponIKPoints FindPoints(Skeleton skeleton, int right, int left, Quaternion turn, Vector3 shift)
    {
        var pivot = skeleton.Places[skeleton.Find(settings.IKParent)];
        var leftHand = skeleton.Places[left];
        if (model!.IKLeftHandTarget is { } target)
        {
            var onWeapon = skeleton.Places[right] + Vector3.Transform(target.LocalPosition * skeleton.Size, skeleton.Turns[right]);
            leftHand = Vector3.Lerp(leftHand, onWeapon, leftGrip);
        }
        return new(pivot, Turned(skeleton.Places[right]), Turned(skeleton.Places[skeleton.Find(HumanBone.RightLowerArm)]), Turned(leftHand));

        Vector3 Turned(Vector3 place) => pivot + shift + Vector3.Transform(place - pivot, turn);
    }

    /// <summary>Whether the body gets up or dances, or an ability shows on the layer above it.</summary>
    private bool AreArmsBusy() => animator.State().TagHash == NeedsArmsTag || (animator.LayerCount > 1 && animator.State(1).Name != FreeState);

    /// <summary>Finds how firmly the left hand belongs on the weapon, by the uppermost layer that shows anything.</summary>
    private float FindLeftGrip()
    {
        // A pistol's clips cup one hand in the other, whatever the model.
        if (model!.Hold.Carry == null) return 0;
        for (int layer = animator.LayerCount - 1; layer > 0; layer--)
        {
            var state = animator.State(layer);
            if (state.TagHash == BothHandsTag) return 1;
            if (state.TagHash == ReloadTag) return settings.ReloadLeftHandIKWeightCurve[state.Progress];
            if (state.Name != FreeState) return 0;
        }
        return 0;
    }
}
