/*
 * Turns animator names into integer hashes once, when the class is initialised, so that code
 * driving the hero's animators can pass a ready number instead of hashing a string at each call.
 * The class has no other state and no methods; Hash comes from the static import of AnimationName.
 * The literal is what gets hashed, so it has to match the name in the animator, while the field's
 * own name is free and often differs. A field can be renamed without touching the animator, a
 * literal can't.
 */
using static Halyard.Engine.Animation.AnimationName;

namespace Halyard.Game.Common.Animation;

/// <summary>Hashes of the parameters, states and tags of the hero's animators, and the names of their clip slots.</summary>
public static class PlayerAnimationsContainer
{
    public const string SimpleMeleeHitAnimationStateName = "SimpleMeleeHit";
    /// <summary>
    /// The same text is hashed again below for KickAnimationStateHash, so change both together.
    /// </summary>
    public const string KickAnimationName = "ForceKick";

    /// <summary>
    /// Hash is a method call, so these fields can't be const, and a switch can't use them as case
    /// labels.
    /// </summary>
    public static readonly int StaminaAnimationStateHash = Hash("Stamina");
    public static readonly int OnAirLegHash = Hash("OnAirLeg");
    public static readonly int StartFreeFallAnimationHash = Hash("StartFreeFall");
    public static readonly int LandingPaceHash = Hash("LandingPace");
    public static readonly int StopHash = Hash("Stop");
    /// <summary>
    /// This name and "isDeep" start with a small letter, unlike the others; keep the literals as
    /// they are.
    /// </summary>
    public static readonly int SpeedHash = Hash("speed");
    public static readonly int IsDeepHash = Hash("isDeep");
    public static readonly int SwimAnimSpeedHash = Hash("SwimAnimSpeed");
    public static readonly int StartWallClimbHash = Hash("StartWallClimb");
    public static readonly int UnEquipHash = Hash("UnEquip");
    public static readonly int JumpLegWallClimbAnimationStateHash = Hash("JumpLegWallClimb");
    public static readonly int HasWeaponHash = Hash("HasWeapon");
    public static readonly int ResetHash = Hash("Reset");
    /// <summary>
    /// Made from "MeleeHit", which is a different name from the "SimpleMeleeHit" constant above.
    /// </summary>
    public static readonly int MeleeHitHash = Hash("MeleeHit");
    public static readonly int KickAnimationStateHash = Hash("ForceKick");
    public static readonly int StartHash = Hash("Start");
    public static readonly int PushingHash = Hash("IsPushing");
    public static readonly int SkateTrickHash = Hash("SkateTrick");
    /// <summary>
    /// An example of a field that differs from its literal: searching the animator for "SkateBrake"
    /// finds nothing, since the hashed name is "IsBraking".
    /// </summary>
    public static readonly int SkateBrakeHash = Hash("IsBraking");
    public static readonly int ShootRopeAnimationHash = Hash("ShootRope");
    public static readonly int StartRopeFlyAnimationHash = Hash("StartRopeFly");
    public static readonly int StartFlyAnimationHash = Hash("StartFly");
    public static readonly int AdditionalRopeFlyAnimationHash = Hash("AdditionalRopeFly");
    public static readonly int AdditionalRopeFlyStatusAnimationHash = Hash("AdditionalRopeFlyStatus");
    public static readonly int EndWallClimbAnimationHash = Hash("EndWallClimb");
    /// <summary>
    /// Forward is Y and sideways is X in these input names, unlike world space, where Y points up.
    /// </summary>
    public static readonly int ForwardInputHash = Hash("YInput");
    public static readonly int SideInputHash = Hash("XInput");
    public static readonly int TelekinesisAnimationHash = Hash("Telekinesis");
    public static readonly int TelekinesisExitAnimationHash = Hash("TelekinesisExit");
    public static readonly int ElectroGloveAnimationHash = Hash("ElectroGloveInput");
    public static readonly int ExplosivePunchAnimationHash = Hash("PunchWithExplosion");
    public static readonly int AimWithGrenadeHash = Hash("AimWithGrenade");
    public static readonly int AimTurnRightHash = Hash("TurnRightAim");
    public static readonly int IdleIndexParamHash = Hash("AlternativeIdleIndex");
    /// <summary>
    /// The literal ends in "Enable", without the "d" of the field's name.
    /// </summary>
    public static readonly int AlternativeIdleEnabledParamHash = Hash("IsAlternativeIdleEnable");
    public static readonly int CurrentHeightHash = Hash("CurrentHeight");
    public static readonly int BackOffHash = Hash("BackOff");
    public static readonly int PlayerCarGrabbingHash = Hash("IsCarGrabbing");
    public static readonly int PlayerCarGrabbedHash = Hash("IsCarGrabbed");
    public static readonly int PlayerCarThrowHash = Hash("IsCarThrow");
    public static readonly int PlayerCarGrabAbortHash = Hash("IsCarGrabAbort");
    public static readonly int PlayerStartCastHash = Hash("StartCast");
    public static readonly int PlayerEndCastHash = Hash("EndCast");
    public static readonly int PlayerBreakCastHash = Hash("BreakCast");
    public static readonly int JailPullTheBarHash = Hash("InJail_PullTheBar");
    public static readonly int IsJailMistakeHash = Hash("InJail_IsMistake");
    public static readonly int LootObjectAnimationHash = Hash("LootObjectAnimation");
}
