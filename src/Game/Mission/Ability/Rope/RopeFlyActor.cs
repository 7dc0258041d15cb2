/*
 * Runs the rope mode from throw to hand-over. BeginPlay takes over the body, readies the movement
 * controller and calls Shoot, which starts the rope's visual and puts the controller in its ready
 * state. When the rope arrives, OnRopeArrived lets the controller go on, and its physics steps
 * then pull either the hero or the target. The controller only reports the end through its Fail
 * state; ProcessFixedUpdate reads that and StopProcess chooses the next mode. A throw holds only
 * while SetParameters has supplied a non-null value.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Behaviours;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Ability.Rope;

/// <summary>The control mode in which the hero throws his rope, and flies after it or pulls its target toward himself.</summary>
[Singleton]
public sealed class RopeFlyActor : MoveActor, IRopeFlyActor, IAvailableToClimbActor
{
    /// <summary>Least dot product of a contact's normal and his direction that stops him.</summary>
    private const float MinDotProdToCollide = -0.1f;

    /// <summary>
    /// A contact whose normal has at least this Y, a slope of up to about 46 degrees, counts as
    /// ground and does not stop him.
    /// </summary>
    private const float GroundNormalY = 0.7f;

    /// <summary>Free height below him in metres, and upward speed, from which on the flight ends in free fall.</summary>
    private const float MinFreeDistanceForGliding = 10, MinYVelocityForGliding = -8;

    /// <summary>Metres of a throw that finds no hold.</summary>
    private const float MissLength = 7;

    private const string MissSound = "Weapon/ChooseGun";

    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IFreeFallPlayerActor freeFallPlayerActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private IDangerAreaManager dangerAreaManager = null!;

    private readonly SimpleDirectedVFXParameters hookedEffect = new(VisualEffectType.RopeBreakEffect);
    private readonly RopeFlyActorIKController ikController = new();
    private RopeFlyMovementController movementController = null!;
    private RopeAim aim = null!;
    private RopeVisualController rope = null!;
    private RopeAbilityParameters? abilityParameters;
    /// <summary>
    /// The first is the throw being flown, the second the latest aim, so aiming during a flight
    /// leaves the flight's target alone.
    /// </summary>
    private RopeShootInfo ropeShootInfo, lastShootInfo;
    /// <summary>
    /// Starts below any clock time, so that the first query computes an aim.
    /// </summary>
    private double shootLastUpdateTime = double.NegativeInfinity;

    public override string? Tip => movementController.IsEarly ? TipType.Rope : null;

    protected override string AnimatorController => "people/rope";

    private WindInEars Wind => field ??= new(Sounds);

    public Vector3? Goal
    {
        get => aim.Goal;
        set => aim.Goal = value;
    }

    private RopeSounds RopeSounds => field ??= new(Sounds);

    private Transform RopeSource => Hero.GetPlaceholder(ClothesSlot.RightPalm)!.Transform;

    public override void PostResolved()
    {
        base.PostResolved();
        movementController = new(universalDialer);
        aim = Context.InjectDependenciesTo(new RopeAim());
        rope = RopeVisualController.AddTo(Object.Scene);
    }

    public void SetParameters(RopeAbilityParameters? value)
    {
        abilityParameters = value;
        if (value == null) rope.Disable();
    }

    public RopeShootInfo GetCurrentShootInfo()
    {
        if (abilityParameters == null) return new(false, RuntimeIDUtils.UndefinedID, default);
        // Searches at most once per clock time: callers at the same moment share one result, and
        // while the clock stands still the old one is returned.
        if (Clock.Now > shootLastUpdateTime) (shootLastUpdateTime, lastShootInfo) = (Clock.Now, aim.Find(abilityParameters));
        return lastShootInfo;
    }

    /// <summary>
    /// Shows a throw without a hold: only the rope and its sounds, without taking the body or
    /// starting a flight. A rope that is still busy is left alone.
    /// </summary>
    public void Miss()
    {
        var palm = Player.GetCurrentPlayerPresenter().GetPlaceholder(ClothesSlot.RightPalm)?.Transform;
        if (abilityParameters == null || palm == null || !rope.IsIdle) return;
        var way = GetCurrentShootInfo().RopeRayHitPosition - palm.Position;
        // A point 20 metres away gives a rope of 7 metres, one 3 metres away a rope of 3.
        rope.ShootRopeDrag(palm, palm.Position + way.Unit() * MathF.Min(way.Length(), MissLength), () => Sounds.Play(MissSound, palm, 0));
        Sounds.Play(abilityParameters.RopeShootSound, palm, 0);
    }

    public override void Play() => Play(isOnGround: false, isInWater: false);

    public void Play(bool isOnGround, bool isInWater)
    {
        BeginPlay(GetCurrentShootInfo(), isOnGround, isInWater);
        // Must follow BeginPlay, which stores the new throw even if it finds no hold.
        dangerAreaManager.SetPlayerActivityPoint(ropeShootInfo.RopeRayHitPosition);
    }

    public void Play(RopeShootInfo shootInfo, bool isOnGround) => BeginPlay(shootInfo, isOnGround, isInWater: false);

    public override void ProcessUpdate()
    {
        float speed = Rigidbody.Velocity.Length();
        commonGameUIController.RefreshAirEffect(speed);
        Wind.Follow(speed);
        RopeSounds.Pull(Hero.Transform, movementController.IsPulling ? speed : null);
    }

    public override void ProcessFixedUpdate()
    {
        movementController.ProcessFixedUpdate(Inputs.IsHeld(InputType.Jump));
        // Letting go, arriving and making no progress all end in Fail, so this one check covers
        // them.
        if (movementController.CurrentState == ShootRopeState.Fail) StopProcess();
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        // Each call advances the turn by a frame's worth, so answering for a second layer as well
        // would double its speed.
        if (layerIndex == 0) ikController.ProcessIKUpdate(movementController.CurrentState, Player.GetModelHeight() / 2);
    }

    public void StopProcess()
    {
        if (IsStopped()) return;
        bool isHighUp = !World.Physics.Ray(Feet, -Vector3.UnitY, MinFreeDistanceForGliding, Ground).Found;
        // The velocity is read before DeInit can clear or clamp it. Falling at 9 metres a second
        // with nothing within 10 metres below leads to free fall; with a roof 6 metres below he
        // goes on foot.
        HandOver(Rigidbody.Velocity.Y < MinYVelocityForGliding && isHighUp ? freeFallPlayerActor : OnFoot);
    }

    public override void OnQuestRestart() => StopProcess();

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (IsStopped() || otherID != RuntimeIDUtils.UndefinedID || !movementController.IsNearTarget || movementController.IsBelowRoof) return;
        var way = movementController.LastVelocity.Unit();
        // Keeps the most head-on contact. Starting at 1 means that touching nothing but ground
        // never stops him.
        float facing = 1;
        // Over the ground that he comes from he slides.
        for (int i = 0; i < collision.Points.Count; i++)
            if (collision.Points[i].Normal.Y < GroundNormalY) facing = MathF.Min(facing, Vector3.Dot(collision.Points[i].Normal, way));
        // Flying straight at a wall gives -1 and ends the flight; grazing it at -0.05 does not.
        if (facing < MinDotProdToCollide) SetupDefaultActor();
    }

    public bool IsCanStartRopeShoot() => true;

    /// <summary>
    /// Throws again within the running mode. Since the controller's state is no longer None, the
    /// 0.7 second delay before a first pull is left out.
    /// </summary>
    public void OnRopeShootStart() => Shoot(GetCurrentShootInfo());

    /// <summary>Whether he may start climbing; not below the roof that he is flying to.</summary>
    public bool IsCanStartClimb() => ropeShootInfo.Landing == null;

    public void StartClimb(WallClimbAbilityParameters parameters)
    {
        // Must come before TryStop: it drops the kept momentum, so that DeInit leaves him at rest
        // on the wall.
        movementController.OnStartClimb();
        if (TryStop()) wallClimbPlayerActor.Play(parameters);
    }

    protected override void Stop()
    {
        // However aslant he came, he meets a wall with his hands: so whoever can climb has hold of it.
        if (ropeShootInfo.Facing != Vector3.Zero && movementController.IsNearTarget)
            ModelUtils.MoveUnderPose(Animator, Feet, Rotations.Look(-ropeShootInfo.Facing));
        if (ropeShootInfo.Landing != null && movementController.IsNearTarget) (Camera.GetCurrentMode() as ThirdPersonCameraBehaviour)?.LookLevel();
        // Keeps the velocity, clamped to the maximum, if he let go; otherwise sets it to zero.
        movementController.DeInit();
        ikController.Stop();
        rope.Disable();
        Wind.End();
        RopeSounds.Stop();
        base.Stop();
    }

    private void BeginPlay(RopeShootInfo info, bool isOnGround, bool isInWater)
    {
        TakeBody();
        Animator.Restart();
        Hero.ShowWeapon(false);
        UseCollider(Hero.GetModelHelper().HipsOrientedCollider);
        Inputs.FollowButton(InputType.Jump);
        // Has to precede Shoot: it supplies the body and clock that RopeShoot uses, and resets the
        // state to None, which marks the first throw. Defaults stand in for null because Shoot
        // refuses such a throw only later.
        movementController.Init(Hero, Player.GetModelHeight(), abilityParameters ?? new(), isOnGround, isInWater);
        ShowControls(RightControlPanelType.RopeFly);
        Panel.ToggleCrosshair(true);
        ikController.Start(Animator);
        Follow(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.RopeFlyDefault);
        Wind.Begin(Hero.Transform);
        // Comes last because it may stop the mode at once, and Stop then undoes what was set up
        // above.
        Shoot(info);
    }

    private void Shoot(RopeShootInfo info)
    {
        // Stored before the check, since Stop reads its landing and facing even for a refused
        // throw.
        ropeShootInfo = info;
        if (!info.GotObject || abilityParameters == null)
        {
            StopProcess();
            return;
        }
        ikController.SetRopeShootInfo(info);
        movementController.RopeShoot(info);
        // An owned target is dragged to him; anything else holds the rope while he flies to it.
        if (info.IsOwned) rope.ShootRopeDrag(RopeSource, info.RopeRayHitPosition, OnRopeArrived);
        else rope.ShootRopeFly(RopeSource, info.RopeRayHitPosition, OnRopeArrived);
        Sounds.Play(abilityParameters.RopeShootSound, RopeSource, 0);
        // Reached only by a throw that has a hold, so a refused one is not confirmed as a stamina
        // action.
        Player.ConfirmStaminaAction(StaminaActionType.Rope, 1);
    }

    private void OnRopeArrived()
    {
        // False when the controller no longer waits for this rope, for instance because the flight
        // ended while it was on its way; the rope is then just hidden.
        if (movementController.OnProcessShoot())
        {
            RopeSounds.Strike(RopeSource, ropeShootInfo, Ground);
            hookedEffect.Set(ropeShootInfo.RopeRayHitPosition, (Feet - ropeShootInfo.RopeRayHitPosition).Unit());
            Effects.EmitEffect(hookedEffect);
        }
        else rope.Disable();
    }
}
