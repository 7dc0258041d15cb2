/*
 * Fires from the hero's eyes: it offers both eye bones as muzzles and a clip of one round for
 * each, while the base class decides whether there is stamina to shoot. OnAttack switches the
 * laser animation on and, for some actors, turns the body; the animation stays on until
 * StopAttack.
 */
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Lasers from both eyes, each of which costs stamina.</summary>
public sealed class LaserVisionResultingWeapon(RangeWeaponInfo definition) : StaminaRangedResultingWeapon(definition, StaminaActionType.EyeLaser)
{
    private const string WeaponLayerName = "Weapon Layer";
    private static readonly int EyeLaserHash = AnimationName.Hash("EyeLaser");

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private ICameraManager cameraManager = null!;

    private static ReadOnlySpan<HumanBone> MuzzleBones => [HumanBone.RightEye, HumanBone.LeftEye];

    /// <summary>
    /// Either 2 or 0, so the eyes count as loaded together or not at all.
    /// </summary>
    public override int GetLoadedAmmo() => IsAvailableToShoot() ? MuzzleBones.Length : 0;

    public override int GetCartridgeClipSize() => MuzzleBones.Length;

    public override void FindMuzzles(IPlayerPresenter presenter, List<Transform> muzzles)
    {
        // A model that lacks one of the bones yields null for it, and that eye is left out.
        foreach (var bone in MuzzleBones)
            if (presenter.GetModelHelper().GetBoneTransform(bone) is { } eye) muzzles.Add(eye);
    }

    public override void OnAttack()
    {
        var body = PlayerManager.GetCurrentPlayerPresenter();
        var animator = body.GetAnimator();
        // A negative index means that this animator has no such layer, and the weight is then left
        // alone.
        if (animator.FindLayer(WeaponLayerName) is >= 0 and var layer) animator.SetLayerWeight(layer, 1);
        var actor = currentActorProcessor.GetCurrentActor();
        // Only the default actor is turned to where the camera looks. A flying one keeps its
        // rotation but still plays the animation below; other actors get neither.
        if (actor is IDefaultPlayerActor) body.GetTransform().Rotation = Rotations.Look(cameraManager.GetLookDirection().Flat());
        if (actor is IDefaultPlayerActor or IFlyPlayerActor) animator.Set(EyeLaserHash, true);
    }

    /// <summary>
    /// Doesn't ask for the actor, so the flag is cleared even if he has changed since the attack.
    /// </summary>
    public override void StopAttack() => PlayerManager.GetCurrentPlayerPresenter().GetAnimator().Set(EyeLaserHash, false);
}
