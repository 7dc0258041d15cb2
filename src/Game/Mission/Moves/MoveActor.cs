using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Moves;

/// <summary>
/// The base of control modes in which code moves the upright body and the clips only follow. They use the body without friction or root motion,
/// restore it afterwards, and share their transitions to other modes.
/// </summary>
public abstract class MoveActor : PlayerActor, IAvailableToDefaultActor, IPostResolved
{
    /// <summary>The state machine of falling, gliding, flying and skating.</summary>
    protected const string CarriedMachine = "people/carried";

    /// <summary>Least Y of a contact's normal for ground.</summary>
    private const float DotResultForIgnoreCollision = 0.9f;

    private readonly SimpleDirectedVFXParameters hitVFXParams = new(VisualEffectType.HitBlood);

    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IDefaultPlayerActor defaultPlayerActor = null!;
    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IBlackScreenView blackScreenView = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;

    protected abstract string AnimatorController { get; }

    protected ActorInputs Inputs { get; private set; } = null!;

    protected ComplexPlayerPresenter Hero { get; private set; } = null!;

    protected Body Rigidbody => Hero.Rigidbody;

    protected Animator Animator => Hero.GetAnimator();

    protected Vector3 Feet => Hero.Transform.Position;

    protected BindoraContext Context => context;

    protected IPlayerManager Player => playerManager;

    protected IDefaultPlayerActor OnFoot => defaultPlayerActor;

    /// <summary>Traits of his present form, also while he is not on foot.</summary>
    protected OnFootTraits Traits => OnFootTraits.Of(playerManager.GetArchetype());

    /// <summary>The control mode that follows.</summary>
    protected virtual IPlayerActor ActorAfterwards => defaultPlayerActor;

    protected ICameraManager Camera => cameraManager;

    protected ISoundManager Sounds => soundManager;

    protected IWaterManager Water => waterManager;

    protected IStatsManager Stats => statsManager;

    protected IGameStatisticsManager Statistics => gameStatisticsManager;

    protected IDefaultView Panel => defaultView;

    protected QueryFilter Ground => new(playerManager.GetGroundedLayerMask(), Except: Hero.Object);

    /// <summary>Whether the water is deep at his feet, as they would be if he stood upright.</summary>
    protected bool IsInDeepWater
        => waterManager.GetWaterInteractionType(Feet + (Hero.Transform.Up - Vector3.UnitY) * (playerManager.GetModelHeight() / 2)) >= WaterInteractionType.Swimming;

    public virtual void PostResolved()
    {
        Inputs = new(inputManager);
        World.Preload.Machines(AnimatorController);
    }

    public void SetupDefaultActor() => HandOver(ActorAfterwards);

    public override void OnQuestRestart() => SetupDefaultActor();

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        SetupDefaultActor();
        return ActorAfterwards.TeleportPlayer(pos, rot, isForceTeleport);
    }

    public override bool IsOnGround() => false;

    public override void ProcessLateUpdate()
        => fakeShadowManager.DrawShadow(playerManager.GetPlayerID(), new(Hero.Transform), Hero.GetModelHelper().ShadowSettings);

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        if (playerManager.GetArchetype().HittableType != HittableType.Blood)
        {
            // Sparks or chips, as on his feet.
            defaultPlayerActor.PlayerHit(damage, damageType, hitPos, hitDir);
            return;
        }
        if (damageType is not (DamageType.Blunt or DamageType.Slice or DamageType.Bullet)) return;
        ShowBlood(hitPos, hitDir);
        soundManager.Play(damageType == DamageType.Bullet ? SoundType.BulletOnBody : SoundType.MeleeOnBody, hitPos, 0);
    }

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (!Traits.CanBeFelled) return;
        ThrowToRagdoll();
        ragdollPlayerActor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    public override void PlayerDie() => ThrowToRagdoll();

    /// <summary>Takes control of the body; every start calls it first.</summary>
    protected void TakeBody()
    {
        Begin(currentActorProcessor);
        var before = playerManager.GetCurrentPlayerPresenter().GetAnimator();
        Hero = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        Hero.SetAnimatorController(World.Animation.GetMachine(AnimatorController));
        Animator.TakePose(before);
        (Animator.MovesBody, Animator.Pace) = (false, 1);
        (Rigidbody.IsKinematic, Rigidbody.Freeze) = (false, Freeze.Rotation);
        foreach (var collider in Hero.GetAllColliders()) collider.Material = SurfaceMaterial.Smooth;
        playerManager.ResetReduceDamageConfig();
    }

    protected void Follow(string cameraMode, string config)
    {
        cameraManager.SetMode(cameraMode, config);
        cameraManager.SetFollowTarget(Hero.GetCameraTarget(), isInterpolateCameraPosition: true);
        cameraManager.SetTransparencyAffectedMaterials(Hero.GetModelHelper().Renderers);
        if (Hero.GetMainCollider() is CapsuleCollider body)
            cameraManager.SetFollowTargetBounds(body.Centre, new(2 * body.Radius, body.Height, 2 * body.Radius));
    }

    protected void ShowControls(RightControlPanelType type)
    {
        if (!defaultView.IsActive() && !blackScreenView.IsActive()) defaultView.Open();
        defaultView.ChangeRightControlPanel(type);
    }

    /// <summary>Replaces the upright collider by a spare one, if the body has it.</summary>
    protected void UseCollider(Collider? spare)
    {
        if (spare != null) (spare.IsEnabled, Hero.GetMainCollider().IsEnabled) = (true, false);
    }

    protected void ShowBlood(Vector3 hitPos, Vector3 hitDir)
    {
        hitVFXParams.Set(hitPos, -hitDir);
        Effects.EmitEffect(hitVFXParams);
    }

    /// <summary>Hurts and fells him, if a contact was hard enough and not with the ground.</summary>
    protected void FallIfKnocked(int otherID, in Contact collision)
    {
        if (collision.Normal.Y >= DotResultForIgnoreCollision || !HurtIfHard(otherID, collision)) return;
        // Back to where he was a step ago: limbs that begin within a railing come out on its other side.
        Hero.Transform.Position += collision.Normal * MathF.Max(0, -Vector3.Dot(collision.Velocity, collision.Normal) * Clock.Delta);
        ThrowToRagdoll();
    }

    protected bool HurtIfHard(int otherID, in Contact collision)
    {
        if (IsStopped() || !ModelUtils.IsEnoughForceForRagdoll(collision, Hero.Transform.Forward, ModelUtils.HeroForceCheck, out float speed)) return false;
        PlayerActorUtils.Hurt(playerManager, speed, DamageType.Collision, collision.Point, collision.RelativeVelocity.Unit(), otherID);
        return true;
    }

    protected void ThrowToRagdoll()
    {
        if (TryStop()) ragdollPlayerActor.Play(ActorAfterwards, Vector3.Zero);
    }

    /// <summary>Starts the next control mode with the present velocity.</summary>
    protected void HandOverAtSpeed(IPlayerActor next)
    {
        var velocity = Rigidbody.Velocity;
        if (!TryStop()) return;
        Rigidbody.Velocity = velocity;
        next.Play();
    }

    protected override void Stop()
    {
        Inputs.StopListening();
        var helper = Hero.GetModelHelper();
        helper.SwimmingCollider?.IsEnabled = false;
        helper.HipsOrientedCollider?.IsEnabled = false;
        Hero.GetMainCollider().IsEnabled = true;
        (Rigidbody.IsKinematic, Rigidbody.UsesGravity) = (false, true);
        StandUpright();
        Hero.ShowWeapon(true);
        base.Stop();
    }

    /// <summary>Turns the body upright about its middle, with the feet above the ground. The shown pose blends smoothly.</summary>
    private void StandUpright()
    {
        float half = playerManager.GetModelHeight() / 2;
        var middle = Feet + Hero.Transform.Up * half;
        var floor = World.Physics.Ray(middle, -Vector3.UnitY, half, Ground);
        ModelUtils.MoveUnderPose(Animator, floor.Found ? floor.Point : middle - Vector3.UnitY * half, Rotations.Yaw(Hero.Transform.Euler.Y));
    }
}
