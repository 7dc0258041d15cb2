/*
 * Keeps the hero lying as a ragdoll from the knock until another control mode takes over. The
 * parameterless Play builds a new ragdoll controller and resets the state of the last fall; the
 * other ways to start call it first and then add a push, a successor or a leap. While he lies,
 * each physics step handles crawling, scraping, the watch for a trap and water, and collisions add
 * harm. He leaves through RagdollEndStandUp, through TrySwim, or by a teleport by way of the mode
 * on foot. Stop drops the controller, so code that may have stopped the mode must not touch
 * Ragdoll or Hips afterwards.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Actor.KnockedDown;

/// <summary>
/// The control mode for a knocked-down hero, who is a ragdoll. He gets up by himself; the player can only roll and crawl him free where there is no
/// room for that.
/// </summary>
[Singleton]
public sealed class RagdollPlayerActor : PlayerActor, IRagdollPlayerActor, IAvailableToFlyActor, IPostResolved
{
    private const float MovementTorqueMultiplier = 200, RagdollImpulseMultiplier = 4, JumperTorque = 10;
    private const float DamageForHardWakeupAttempt = 8, ZeroStaminaDamage = 5;
    /// <summary>
    /// A knock at 11 metres a second costs 11 * 0.17 = 1.87, and the cap of 13 is reached at about
    /// 76.
    /// </summary>
    private const float ForceForHitSound = 3, MinSpeedForCollisionDamage = 10, CollisionDamageMultiplier = 0.17f, MaxCollisionHitDamage = 13;

    /// <summary>Distance in metres and time in seconds by which a stuck ragdoll is detected.</summary>
    private const float TrapRadius = 1, LongestRest = 4;

    /// <summary>Attempts to get up below something, after which he comes free without a hand on the controls.</summary>
    private const int MostFailedAttempts = 3;

    /// <summary>Mass in kilograms from which a part belongs to the trunk: explosions push the trunk, and the limbs trail behind it.</summary>
    private const float TrunkMass = 10, LimbShare = 0.5f;

    /// <summary>Speed in metres a second and depth, as a fraction of his height, at which he starts to swim.</summary>
    private const float SwimmingSpeed = 3, SwimmingDepth = 0.7f;

    /// <summary>Upward acceleration in water, in metres a second squared.</summary>
    private const float Buoyancy = 28;

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private ISwimmingPlayerActor swimmingPlayerActor = null!;
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IDefaultUIController defaultUiController = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private INotification notification = null!;
    [Inject] private INPCManager npcManager = null!;

    private Splash? splash;
    private Scrape? scrape;
    private LeapHarm leap = null!;
    /// <summary>
    /// Whether he was in water at the end of the last step, so that only the way from dry to wet
    /// makes a splash.
    /// </summary>
    private bool isWet;
    /// <summary>
    /// Null before the first start and again after Stop; each start makes a new one.
    /// </summary>
    private PlayerRagdollController? ragdollController;
    /// <summary>
    /// Who takes over once he stands; null means the mode on foot.
    /// </summary>
    private IPlayerActor? nextActor;
    private ActorInputs inputs = null!;
    /// <summary>
    /// Where and when he last counted as moving; WatchForTrap measures from here.
    /// </summary>
    private Vector3 restingPlace;
    private double restingSince;
    private int failedAttempts;

    private PlayerRagdollController Ragdoll => ragdollController ?? throw new InvalidOperationException($"{this} has not started yet.");

    private Body Hips => Ragdoll.GetHipsRigidbody();

    /// <summary>
    /// Both need injected managers, which are not there yet when the object is constructed.
    /// </summary>
    public void PostResolved() => (inputs, leap) = (new(inputManager), new(playerManager));

    public override void Play()
    {
        Begin(currentActorProcessor);
        var body = Take(playerManager.ChangePlayerPresenter<RagdollPlayerPresenter>());
        ragdollController = new(this, body, playerManager.GetGroundedLayerMask());
        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, playerManager.GetArchetype().RagdollCameraConfigName);
        cameraManager.SetFollowTarget(body.GetCameraTarget(), true);
        cameraManager.SetTransparencyAffectedMaterials(body.GetModelHelper().Renderers);
        inputs.FollowMove();
        playerManager.ResetReduceDamageConfig();
        defaultUiController.ToggleParachuteButton(false);
        // One who is dead or under arrest can fall too, but gets no controls for it.
        if (playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive)
        {
            if (!defaultView.IsActive()) defaultView.Open();
            defaultView.ChangeRightControlPanel(RightControlPanelType.Ragdoll);
        }
        // Clears what the last fall left behind. The overloads set their successor and leap only
        // after this call, or they would be lost here.
        nextActor = null;
        isWet = false;
        failedAttempts = 0;
        leap.Begin(0, 0);
        NoteRest();
    }

    public void Play(IPlayerActor actorAfterStandUp, Vector3 velocity)
    {
        Play();
        nextActor = actorAfterStandUp;
        // Multiplying by the mass makes the change of speed independent of it: for hips of 12
        // kilograms and a velocity of 3, the impulse is 3 * 12 * 4 = 144, which alone would give
        // them 12 metres a second. The joints then pass it on to the other parts.
        Hips.Push(velocity * Hips.Mass * RagdollImpulseMultiplier, ForceMode.Impulse);
    }

    public void PlayLeap(IPlayerActor actorAfterStandUp, float speed)
    {
        Play(actorAfterStandUp, Vector3.Zero);
        // Must follow Play, which resets the leap and creates the hips whose speed is read here.
        // LeapHarm scales impacts of the limbs by the ratio of the two speeds.
        leap.Begin(speed, Hips.Velocity.Length());
    }

    public bool IsCanStartFly() => IsRagdollCanWakeUp();

    /// <summary>Makes him fly off from where he lies, as soon as he could get up.</summary>
    public void StartFly() => nextActor = flyPlayerActor;

    public bool IsRagdollCanWakeUp() => playerManager.PlayerCurrentCondition() == PlayerGameCondition.Alive;

    public void RagdollEndStandUp()
    {
        // Stops before the next mode starts, because only one may run at a time.
        var next = nextActor ?? defaultPlayerActor;
        Stop();
        next.Play();
    }

    /// <summary>Hurts him while he lies below something, unless he crawls, and tells the player so.</summary>
    public void RagdollFailWakeupAttempt()
    {
        // Where he can rise beside the obstacle, the attempt costs no health and is not counted.
        if (Ragdoll.TryRiseBeside(playerManager.GetModelHeight())) return;
        notification.CreateNotification(SituationType.Wedged, "PlayerWedgedKey", [], 0);
        if (inputs.Move != Vector2.Zero) return;
        PlayerActorUtils.Hurt(playerManager, DamageForHardWakeupAttempt, DamageType.Simple, Hips.Transform.Position, Hips.Transform.Up);
        // Only attempts without a hand on the controls count, so the third one frees him after 3 *
        // 8 = 24 points of damage have been dealt. The count lasts until the next start, so if
        // there is no room, each further such attempt tries again. His condition is asked after
        // the damage, which may have killed him.
        if (++failedAttempts >= MostFailedAttempts && IsRagdollCanWakeUp()) Ragdoll.TryWorkFree(playerManager.GetModelHeight());
    }

    public override void ProcessUpdate()
    {
        // One who is to fly need not finish getting up: he leaves as soon as he begins to rise.
        // The return is needed because the ragdoll is gone by then.
        if (nextActor == flyPlayerActor && Ragdoll.GetStandUpState())
        {
            RagdollEndStandUp();
            return;
        }
        Ragdoll.ProcessUpdate();
        notification.RemoveNotification(SituationType.Drowning);
    }

    public override void ProcessFixedUpdate()
    {
        ((RagdollPlayerPresenter)Presenter!).UpdateRisingBody(Ragdoll.GetStandUpState());
        if (Ragdoll.GetStandUpState())
        {
            notification.RemoveNotification(SituationType.Wedged);
            scrape?.End();
            // Time spent rising must not count as being stuck.
            NoteRest();
            return;
        }

        leap.Follow(Hips.Velocity.Length());
        Ragdoll.SlideFromBelowVehicles();
        // With room above him he gets up without help, so the controls work only where there is
        // none.
        if (inputs.Move != Vector2.Zero && !Ragdoll.IsHaveSpaceForStandUp()) Crawl();
        (scrape ??= new(Effects, soundManager)).Feel(Hips, playerManager.GetGroundedLayerMask());
        WatchForTrap();
        // Asked again, since the steps above may have let him begin to rise.
        if (!Ragdoll.GetStandUpState()) FeelWater();
    }

    /// <summary>
    /// Does without the throwing property, so a call after the mode has stopped does nothing.
    /// </summary>
    public override void ProcessLateUpdate() => ragdollController?.ProcessLateUpdate();

    public override bool GetPlayerPosition(out Vector3 pos)
    {
        pos = IsStopped() ? Vector3.Zero : Ragdoll.GetHipsTransform().Position;
        return !IsStopped();
    }

    public override Quaternion GetPlayerRotation() => Ragdoll.GetHipsTransform().Rotation;

    public override Vector3 GetNPCTargetOffset() => Ragdoll.GetHipsTransform().Position - Presenter!.GetTransform().Position;

    public override Vector3 GetPlayerVelocity() => Ragdoll.GetVelocity();

    public override bool IsOnGround() => Ragdoll.GetVelocity().Y < 0.1f;

    public override bool IsCanRegenStamina() => false;

    public override Collider[] GetPlayerColliders() => [];

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (IsStopped()) return;
        leap.Strike(collision);
        // The harm of the leap may have ended this mode, and then there is no ragdoll left to ask.
        if (IsStopped()) return;
        var forward = Ragdoll.GetHipsTransform().Forward;
        bool isStrong = ModelUtils.IsEnoughForceForRagdoll(collision, forward, ModelUtils.HeroForceCheck, out float relativeSpeed);
        // People who bump into him while he rises don't throw him down again; other bodies that
        // hit hard enough do, on the next line, and then also hurt him. Fixed scenery never
        // interrupts him.
        if (isStrong && Ragdoll.GetStandUpState() && npcManager.IsContainsParentId(otherID)) return;
        if (isStrong && collision.OtherBody != null) Ragdoll.SetStandUpState(false);
        float speed = MathF.Abs(relativeSpeed);
        if (Ragdoll.GetStandUpState()) return;
        if (speed > ForceForHitSound) soundManager.Play(SoundType.BodyToBody, collision.Point, 0);
        if (speed <= MinSpeedForCollisionDamage) return;
        // After a leap, knocks and leap share one limit: at 20 metres a second both together cost
        // at most 20 * 1.05 = 21.
        float damage = leap.Soften(MathF.Min(speed * CollisionDamageMultiplier, MaxCollisionHitDamage));
        if (damage > 0) PlayerActorUtils.Hurt(playerManager, damage, DamageType.Collision, collision.Point, collision.RelativeVelocity.Unit(), otherID);
    }

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        float mass = 0, pushed = 0;
        foreach (var body in Ragdoll.Rigidbodies)
        {
            mass += body.Mass;
            pushed += body.Mass * ShareOf(body);
        }
        // Makes up for the weaker push on the limbs. With a trunk of 40 kilograms and four limbs
        // of 5, mass is 60 and pushed is 40 + 4 * 2.5 = 50, so a force of 10 over five parts gives
        // 10 / 5 * 60 / 50 = 2.4 for the trunk and 1.2 for each limb. Where the mode changes speed
        // regardless of mass, the total momentum is then the same as with 2 for every part.
        var push = explosionDirection * (force / Ragdoll.Rigidbodies.Length * mass / pushed);
        foreach (var body in Ragdoll.Rigidbodies) body.Push(push * ShareOf(body), applyForceMode);

        static float ShareOf(Body body) => body.Mass > TrunkMass ? 1 : LimbShare;
    }

    /// <summary>
    /// Only breaks off his rising. The mode goes on, and he stays down because his condition is no
    /// longer Alive.
    /// </summary>
    public override void PlayerDie() => Ragdoll.SetStandUpState(false);

    public override void PlayerResurrect() => RagdollEndStandUp();

    public override void PlayerStepOnJumper(Vector3 force)
    {
        // The same speed for all parts throws him as a whole, without a jerk at the joints.
        foreach (var body in Ragdoll.Rigidbodies) body.Velocity = force;
        Hips.Twist(Hips.Transform.Up * -JumperTorque, ForceMode.VelocityChange);
    }

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        // The mode on foot does the moving, so he is on his feet in that mode even if the result
        // is false.
        Stop();
        defaultPlayerActor.Play();
        bool isMoved = defaultPlayerActor.TeleportPlayer(pos, rot, isForceTeleport);
        // Another place does not bring the beaten back to their feet.
        if (playerManager.PlayerCurrentCondition() is PlayerGameCondition.Dead or PlayerGameCondition.Arresting)
            currentActorProcessor.GetCurrentActor().PlayerDie();
        return isMoved;
    }

    public override void OnQuestRestart()
    {
        if (!IsStopped()) RagdollEndStandUp();
    }

    protected override void Stop()
    {
        // From here on Ragdoll and Hips throw. The successor is kept until the next start.
        ragdollController = null;
        scrape?.End();
        inputs.StopListening();
        notification.RemoveNotification(SituationType.Drowning);
        notification.RemoveNotification(SituationType.Wedged);
        base.Stop();
    }

    private void Crawl()
    {
        var up = Hips.Transform.Up;
        // Acceleration ignores mass, so light and heavy parts roll alike.
        if (inputs.Move.X != 0)
            foreach (var body in Ragdoll.Rigidbodies) body.Twist(up * (inputs.Move.X * -MovementTorqueMultiplier), ForceMode.Acceleration);
        // Scaled by the length of the step, so that his pace does not depend on the step rate.
        Ragdoll.AddMove(up * (inputs.Move.Y * Clock.Delta));
    }

    private void NoteRest() => (restingPlace, restingSince) = (Hips.Transform.Position, Clock.Now);

    /// <summary>
    /// Detects a ragdoll that can't get up: wedged in, or hanging over a wall without ground below his hips. It is freed, or where there is no room
    /// anywhere near, the hero wakes up in hospital.
    /// </summary>
    private void WatchForTrap()
    {
        // The distance counts from the last noted place, not from step to step: at 0.3 metres a
        // second he is out of the radius in 3.3 seconds, at 0.2 he would need 5 and counts as
        // stuck. For the dead the time starts anew in each step.
        if (!IsRagdollCanWakeUp() || Vector3.Distance(Hips.Transform.Position, restingPlace) > TrapRadius) NoteRest();
        if (Clock.Now - restingSince < LongestRest) return;
        if (!Ragdoll.TryWorkFree(playerManager.GetModelHeight())) playerManager.CallDie();
        NoteRest();
    }

    /// <summary>Lifts him in deep water, and starts swimming at the surface.</summary>
    private bool TrySwim(float surface)
    {
        var hips = Hips.Transform.Position;
        float height = playerManager.GetModelHeight();
        // The limit also holds for the lift below, which pauses while he moves faster than this.
        if (!IsRagdollCanWakeUp() || Hips.Velocity.Length() > SwimmingSpeed) return false;
        // Looks for ground from the surface down: at a height of 1.8 metres, water less than 1.26
        // deep is too shallow to swim in.
        if (World.Physics.Ray(hips.WithY(surface), -Vector3.UnitY, height * SwimmingDepth, playerManager.GetGroundedLayerMask()).Found) return false;
        // At 1.8 metres, hips more than 0.6 below the surface are first pushed up, and swimming
        // waits for a later step.
        if (hips.Y < surface - height / 3)
        {
            foreach (var body in Ragdoll.Rigidbodies) body.Push(Vector3.UnitY * Buoyancy, ForceMode.Acceleration);
            return false;
        }
        var heading = Rotations.Look(Hips.Transform.Up.Flat() + Hips.Transform.Forward.Flat());
        // Has to come before Stop, while the pose of the ragdoll and its presenter can still be
        // used.
        ModelUtils.MoveUnderPose(Presenter!.GetAnimator(), hips - Vector3.UnitY * (height / 2), heading);
        Stop();
        swimmingPlayerActor.Play();
        return true;
    }

    private void FeelWater()
    {
        var water = waterManager.GetWaterInteractionType(Hips.Transform.Position, out float surface);
        if (!isWet && water != WaterInteractionType.None)
        {
            (splash ??= new(Effects, soundManager)).Show(Hips.Transform.Position, surface, Splash.IsHard(Hips.Velocity));
            leap.Land(Substance.Water, Hips.Transform.Position);
        }
        isWet = water != WaterInteractionType.None;
        Ragdoll.ApplyResistance(isWet ? ResistanceType.Water : ResistanceType.Air);
        // Swimming has ended this mode, so neither breath nor damage is dealt with here any more.
        if (isWet && TrySwim(surface)) return;
        if (water != WaterInteractionType.Underwater) return;
        // Without breath he loses health by the length of the step, 5 points a second in all.
        if (playerManager.IsEnoughBreathForAction(BreathActionType.Underwater)) playerManager.ConfirmBreathAction(BreathActionType.Underwater);
        else PlayerActorUtils.Hurt(playerManager, ZeroStaminaDamage * Clock.Delta, DamageType.Water, Vector3.Zero, Vector3.Zero);
    }
}
