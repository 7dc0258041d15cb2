/*
 * Flies an armed drone next to the player and decides where it hovers, where it points and when it
 * shoots. After a delay ProcessUpdate lets it appear, then sets its target place and heading every
 * frame and looks for an attacker to aim at. ProcessFixedUpdate does the shooting, at the player's
 * aim while he holds the fire button, or else at the chest that ProcessUpdate stored. A shot also
 * starts a timer, and until that runs out the drone keeps its firing position instead of
 * wandering.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Ability.Drones;

/// <summary>
/// A small drone beside the hero, which fires at what he looks at for as long as he fires. While he doesn't, it defends him against whoever has just
/// hit him.
/// </summary>
public sealed class DroneAbilityController : ParameterisedAbility<DroneAbilityParameters>
{
    /// <summary>
    /// Both the reach of the search for what he looks at and the distance of the aim point if
    /// nothing is there.
    /// </summary>
    private const float MaxRayLength = 100;

    /// <summary>Metres behind the camera at which it comes.</summary>
    private const float AppearanceDistance = 2;

    /// <summary>Seconds after a hit in which it fires at the attacker, and in metres his greatest distance and the height of his chest.</summary>
    private const float DefenceSeconds = 3, DefenceRange = 40, ChestHeight = 1.2f;

    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private INPCShootManager npcShootManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IMeleeTargetManager people = null!;
    [Inject] private INPCManager npcManager = null!;

    private ActorInputs inputs = null!;
    private DronePresenter drone = null!;
    /// <summary>
    /// Null if the configured weapon is not a RangeWeaponInfo; the drone then flies along but does
    /// not shoot.
    /// </summary>
    private NPCWeaponConfig? weapon;
    private Vector3 followOffset;
    private bool isOut, isShooting;
    private float appearanceTimer, changePositionTimer, flipTimer, shootStateTimer;
    private int attacker = RuntimeIDUtils.UndefinedID;
    /// <summary>
    /// Lies in the past until the first hit, so FindAttacker returns before it looks up the
    /// undefined ID.
    /// </summary>
    private double defendsUntil = double.NegativeInfinity;
    private Vector3? attackerChest;

    private Transform Eye => cameraManager.GetGameCameraTransform();

    public override void Activate()
    {
        base.Activate();
        inputs.FollowButton(InputType.Shoot, evenIfDownAlready: true);
        Player.AddListener<PlayerHitEvent>(Remember, EventContextType.Scene);
        (isOut, isShooting, attackerChest, appearanceTimer) = (false, false, null, Parameters.AppearanceDelay);
        (changePositionTimer, flipTimer) = (Scatter(Parameters.ChangePositionPeriod), Scatter(Parameters.FlipPeriod));
    }

    public override void Deactivate()
    {
        inputs.StopListening();
        Player.RemoveListener<PlayerHitEvent>(Remember, EventContextType.Scene);
        // If he deactivates the ability during the appearance delay, there is no drone to send
        // off.
        if (isOut) drone.Leave(Eye.ToWorld(Parameters.CameraOffset), Parameters.DisappearanceDelay);
        isOut = false;
        base.Deactivate();
    }

    public override void OnTeleport(Vector3 position)
    {
        if (isOut) drone.Transform.Position = position + followOffset;
    }

    public override void ProcessUpdate()
    {
        if (!isOut)
        {
            if ((appearanceTimer -= Clock.Delta) <= 0) Appear();
            return;
        }
        // His own fire takes precedence: while he holds the button the attacker is dropped, and
        // the drone turns back to the view.
        attackerChest = inputs.IsHeld(InputType.Shoot) ? null : FindAttacker();
        // As it fires, and not as he stands: so it never fires through him.
        var level = Rotations.Look(attackerChest is { } place ? (place - Player.GetPlayerPosition()).Flat() : Eye.Forward.Flat());
        // Keeps the pitch, unlike the level rotation above, so that the drone can point up or down
        // at its target while its place stays at an even height.
        var heading = attackerChest is { } chest ? Rotations.Look(chest - drone.Transform.Position) : Eye.Rotation;
        (drone.Target, drone.Heading) = (Player.GetPlayerPosition() + Vector3.Transform(followOffset, level), heading);
        // Wander is skipped while the timer runs, so the timers for moving and flipping stand
        // still during a fight.
        if (isShooting) isShooting = (shootStateTimer -= Clock.Delta) > 0;
        else Wander();
    }

    public override void ProcessFixedUpdate()
    {
        // The cast relies on SetUp, which puts nothing but a MountedGun into the config.
        if (!isOut || weapon == null || Clock.Now - weapon.LastShootTime <= ShotUtils.GetAttackDelay((INPCRangeWeapon)weapon.Weapon)) return;
        if (inputs.IsHeld(InputType.Shoot)) Shoot(weapon, FindAim());
        else if (attackerChest is { } chest) Shoot(weapon, chest);
    }

    protected override void SetUp()
    {
        inputs = new(inputManager);
        drone = DronePresenter.AddTo(Player.GetPlayerTransform().Object.Scene, Parameters);
        weapon = databaseManager.GetInfo(Parameters.WeaponName) is RangeWeaponInfo gun ? new(new MountedGun(gun)) : null;
    }

    private void Appear()
    {
        isOut = true;
        ChangeFollow();
        // ChangeFollow has to come first, since the next frame already steers towards
        // followOffset.
        drone.Appear(Eye.Position - Eye.Forward * AppearanceDistance);
    }

    /// <summary>
    /// Needs at least one offset in the list. The callers set isShooting beforehand, as it decides
    /// between the first offset and a random one.
    /// </summary>
    private void ChangeFollow() => followOffset = isShooting ? Parameters.FollowOffsets[0] : World.Random.Pick(Parameters.FollowOffsets);

    private void Wander()
    {
        changePositionTimer -= Clock.Delta;
        flipTimer -= Clock.Delta;
        if (changePositionTimer <= 0)
        {
            changePositionTimer = Scatter(Parameters.ChangePositionPeriod);
            ChangeFollow();
        }
        if (flipTimer > 0) return;
        flipTimer = Scatter(Parameters.FlipPeriod);
        drone.Flip();
    }

    private void Remember(PlayerEventParameters parameters)
    {
        // Damage he does to himself is ignored. A new hit replaces the attacker and restarts the
        // time: hit by one at 10 s and by another at 12 s, he is defended against the second until
        // 15 s.
        if (parameters.HitParameters.AttackerID is var id && id != Player.GetPlayerID()) (attacker, defendsUntil) = (id, Clock.Now + DefenceSeconds);
    }

    /// <summary>The chest of the one who has just hit the hero, if it has a line of fire. It begins no fight with the police.</summary>
    private Vector3? FindAttacker()
    {
        if (Clock.Now > defendsUntil || npcManager.GetFraction(attacker) == FractionType.Police
            || people.GetDistanceToTarget(attacker, Player.GetPlayerPosition()) > DefenceRange
            || people.GetTargetPosition(attacker) is not { } place) return null;
        var chest = place + Vector3.UnitY * ChestHeight;
        // Measured from the muzzle and not from the hero, and repeated every frame, so fire stops
        // when a structure comes between and resumes if it clears in time.
        return World.Physics.IsBlocked(drone.GetMuzzle().Position, chest, MissionLayers.Structures(World.Layers)) ? null : chest;
    }

    private Vector3 FindAim()
    {
        var (ray, focus) = (cameraManager.GetShootRay(), cameraManager.GetCameraFocus(MaxRayLength));
        // A point rather than a direction, because the drone fires from beside him and its shots
        // must meet his line of sight there.
        return focus.GotObject ? focus.RayHit.Point : ray.Origin + ray.Direction * MaxRayLength;
    }

    private void Shoot(NPCWeaponConfig gun, Vector3 aim)
    {
        if (!isShooting)
        {
            // Set before ChangeFollow, which then picks the first offset, the one for firing.
            isShooting = true;
            ChangeFollow();
        }
        // Starts afresh with every shot, so steady fire holds the drone in place as long as the
        // shots come faster than this time.
        shootStateTimer = Parameters.ShootStateTime;
        drone.ShootAnim();
        var muzzle = drone.GetMuzzle();
        // Fired under the player's ID, so the shot counts as his.
        npcShootManager.NPCShoot(Player.GetPlayerID(), gun, muzzle, muzzle.Position, (aim - muzzle.Position).Unit());
    }

    /// <summary>
    /// Between 80 and 120 percent of the time: 7 s becomes 5.6 to 8.4 s.
    /// </summary>
    private float Scatter(float seconds) => seconds * World.Random.Range(0.8f, 1.2f);
}
