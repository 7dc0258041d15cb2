/*
 * Gives code one place for the names it shares with the human animator. Hash, brought in by the
 * static using, turns each parameter, state or tag name into a number once, when the class is
 * initialized; layer, slot and one tag name stay text. The fields don't depend on each other, so
 * their order is free. The strings are the contract: the compiler can't notice one that differs
 * from the animator, and field names often differ from them, so search by string before renaming
 * anything.
 */
using static Halyard.Engine.Animation.AnimationName;

namespace Halyard.Game.Common.Animation;

/// <summary>
/// Hashes of the parameters, states and tags of the human animator. Names are case-sensitive: "deadInCar" is a parameter, and "DeadInCar" the state
/// that it leads to.
/// </summary>
public static class HumanoidAnimationsContainer
{
    public const string WeaponLayerName = "Weapon Layer";
    /// <summary>
    /// Kept as text, unlike IdleTagHash, so it must be hashed before it can be compared with a
    /// hash.
    /// </summary>
    public const string HitStateAnimationTag = "Hitted";

    // Slots whose clips are replaced by those of the weapon.
    public const string IdleAnimationName = "IdleFist";
    /// <summary>
    /// The two punch slots begin with a small letter, unlike the idle and gesture slots.
    /// </summary>
    public const string PunchOneAnimationName = "meleeAttack1";
    public const string PunchTwoAnimationName = "meleeAttack2";
    public const string GestureAnimationName = "Gesture";

    /// <summary>Number of dances: the values of <see cref="DanceTypeHash"/>.</summary>
    public const int DanceAnimationCount = 5;

    // Where the body wishes to go, as itself sees it, and how fast the ground came.
    public static readonly int MovingHash = Hash("Moving");
    public static readonly int AheadHash = Hash("Ahead");
    public static readonly int FacingHash = Hash("Facing");
    public static readonly int FallSpeedHash = Hash("FallSpeed");

    public static readonly int JumpParamHash = Hash("Jump");
    public static readonly int ForwardHash = Hash("Forward");
    /// <summary>
    /// SideHash hashes the same string, so both fields hold one number and a value set through one
    /// is set for the other.
    /// </summary>
    public static readonly int SideAnimationParamHash = Hash("Side");
    public static readonly int AimAnimationParameterHash = Hash("Aim");
    /// <summary>
    /// The animator's name has Vertical in it, which the field's name leaves out.
    /// </summary>
    public static readonly int AimAngleAnimationParameterHash = Hash("AimVerticalAngle");
    public static readonly int OnGroundAnimationParamHash = Hash("OnGround");
    public static readonly int JumpLegAnimationStateHash = Hash("JumpLeg");
    public static readonly int JumpAsideHash = Hash("JumpAside");
    public static readonly int StealthParamHash = Hash("Stealth");
    public static readonly int RunAnimationSpeedHash = Hash("RunAnimationSpeed");
    public static readonly int FightHash = Hash("Fight");
    public static readonly int CirclingHash = Hash("Circling");
    public static readonly int StanceHash = Hash("Stance");
    public static readonly int WaitsHash = Hash("Waits");
    public static readonly int CoversHash = Hash("Covers");
    public static readonly int GesturesHash = Hash("Gestures");
    public static readonly int HitIDHash = Hash("HitID");
    public static readonly int HitHash = Hash("Hit");
    public static readonly int SideHash = Hash("Side");
    /// <summary>
    /// This string contains Animation, while that of ShootSpeedHash doesn't: no rule leads from a
    /// field's name to its string.
    /// </summary>
    public static readonly int FightSpeedHash = Hash("FightAnimationSpeed");
    public static readonly int EyeLaserAnimationHash = Hash("EyeLaser");
    public static readonly int ShootHash = Hash("Shoot");
    /// <summary>
    /// The animator calls this Recharge, so a search there for Reload finds only the speed
    /// parameter.
    /// </summary>
    public static readonly int ReloadHash = Hash("Recharge");
    /// <summary>
    /// Three hits are told apart by string: Hit, ShootHitted and MeleeHitted. Each has its own
    /// hash, and setting one leaves the others alone.
    /// </summary>
    public static readonly int HitByShotHash = Hash("ShootHitted");
    public static readonly int ShootSpeedHash = Hash("ShootSpeed");
    public static readonly int WeaponReloadSpeedHash = Hash("WeaponReloadSpeed");
    public static readonly int HitByMeleeHash = Hash("MeleeHitted");
    public static readonly int HitByMeleeTypeHash = Hash("MeleeHittedType");
    public static readonly int InHitStateHash = Hash("InHittedState");
    /// <summary>
    /// The string names the right side, which the field's name doesn't tell.
    /// </summary>
    public static readonly int JumpAsideDirectionHash = Hash("JumpAsideToRight");
    public static readonly int PanicStateHash = Hash("Panic");
    public static readonly int VelocityHash = Hash("Velocity");
    public static readonly int StandUpHash = Hash("StandUp");
    public static readonly int StandUpFromChestHash = Hash("StandUpFromChest");
    public static readonly int StandUpPaceHash = Hash("StandUpPace");
    public static readonly int ResetHash = Hash("Reset");
    public static readonly int IdleTagHash = Hash("IdleTag");
    /// <summary>
    /// Its values are counted by DanceAnimationCount, so another dance needs a change there too.
    /// </summary>
    public static readonly int DanceTypeHash = Hash("DanceVariantType");
    /// <summary>
    /// Most names for NPCs from here on begin with a small letter, but DeadInCar, JumpOut, Beep and
    /// ThrowGrenade don't. Copy the case exactly, since another case gives another hash.
    /// </summary>
    public static readonly int NpcDeadExitHash = Hash("deadExit");
    public static readonly int NpcDeadInCarInstantHash = Hash("deadInCarInstant");
    public static readonly int NpcDeadInCarHash = Hash("deadInCar");
    public static readonly int NpcDeadInCarStateHash = Hash("DeadInCar");
    public static readonly int NpcExitHash = Hash("exit");
    public static readonly int NpcJumpOutHash = Hash("JumpOut");
    public static readonly int NpcMirrorAnimatorHash = Hash("mirror");
    public static readonly int NpcDeadHash = Hash("dead");
    public static readonly int NpcBeepHash = Hash("Beep");
    /// <summary>
    /// The animator's name speaks of a driver, not of sitting; prepareToSit is a separate name.
    /// </summary>
    public static readonly int NpcSitHash = Hash("isDriver");
    public static readonly int SideAimHash = Hash("SideAimInput");
    public static readonly int NpcPrepareToSitHash = Hash("prepareToSit");
    public static readonly int NpcEnterHash = Hash("enter");
    public static readonly int NpcOpenDoorHash = Hash("openDoor");
    /// <summary>
    /// The string says OutOf where the field says From.
    /// </summary>
    public static readonly int GetDriverFromCarHash = Hash("GetDriverOutOfCar");
    public static readonly int DuckParameterHash = Hash("IsToDuck");
    public static readonly int NpcThrowGrenadeHash = Hash("ThrowGrenade");
}
