using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Interface.Dialogs;
using Halyard.Game.Global.Notices;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Activity;
using Halyard.Game.Mission.Activity.Streets;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Equipment;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Shadows;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Moves;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.Things.Props;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>
/// The control mode on foot, from which all others start: as a man, a robot or a monster, which differ by their <see cref="OnFootTraits"/>. In each
/// physics step either his <see cref="PlayerFightController"/> or his <see cref="PlayerMovementController"/> controls the body.
/// <see cref="OnFootWeapon"/> handles the weapon in his hand, <see cref="OnFootFalls"/> the time in the air, <see cref="OnFootInteraction"/> the
/// interact key, and <see cref="OnFootWater"/> deep water.
/// </summary>
[Singleton]
public sealed class DefaultPlayerActor : PlayerActor, IDefaultPlayerActor, IArchetypeActor, IForceChangeTransformerState, IAvailableToFlyActor,
    IAvailableToClimbActor, IAvailableChangeToPrisonActor, IAvailableToAdditionalActivity, IPostResolved
{
    /// <summary>Least Y of a contact's normal for something that he stands on.</summary>
    private const float DotResultForIgnoreCollision = 0.9f;

    /// <summary>Speed factor while he wades.</summary>
    private const float SpeedWalkingWater = 0.5f;

    /// <summary>Seconds of walking after which the player gets a tip on running.</summary>
    private const float SecondsUntilSprintTip = 3;

    /// <summary>Seconds for which the camera shows a fight after the last blow or attacker, or it would pump between two of them.</summary>
    private const float FightViewSeconds = 1.5f;

    /// <summary>Metres within which an attacker counts as one who shoots at the hero.</summary>
    private const float FireDistance = 60;

    /// <summary>
    /// Degrees by which somebody must be nearer to the view than to where the keys lead, to be meant by a blow: with keys one points only roughly.
    /// </summary>
    private const float ViewHandicap = 45;

    /// <summary>Seconds for which he steps away from an opponent with his face to him, before he turns and runs: from one alone, and from several.</summary>
    private const double BacksAwaySeconds = 0.7, BacksAwayFromSeveral = 0.4;

    [Inject] private BindoraContext context = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IInventoryManager inventoryManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IMeleeTargetManager meleeTargetManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IBossManager bossManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private FightTurns fightTurns = null!;
    [Inject] private IPedestrianManager pedestrianManager = null!;
    [Inject] private IPseudoActivityManager streetScenes = null!;
    [Inject] private IPDOManager pdoManager = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private INotification notification = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IBlackScreenView blackScreenView = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IGoToPointPlayerActor goToPointPlayerActor = null!;
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;
    [Inject] private ISelfieStickPlayerActor selfiePlayerActor = null!;
    [Inject] private IPrisonerPlayerActor prisonerPlayerActor = null!;
    [Inject] private IAdditionalActivityActorManager additionalActivityActorManager = null!;

    private HitVisualizer humanHits = null!;
    private HitVisualizer stoneHits = null!;
    private HitVisualizer metalHits = null!;
    private Splash splash = null!;
    private OnFootFalls falls = null!;
    private OnFootOpponents opponents = null!;
    private OnFootInteraction interaction = null!;
    private OnFootWater deepWater = null!;
    private JumpCharge jumpCharge = null!;
    private GrowingRoom room = null!;
    private Stoop stoop = null!;
    private OnFootCover cover = null!;
    private HeavyFeet feet = null!;
    private Vector3 lastPosition;
    private float uncountedWay;
    private float slowingValue;
    private float walkedSeconds;
    private double fightViewUntil;
    private double standsUntil;
    private double facesUntil;

    /// <summary>Whether the player steers him away from his opponent or past him, and whether he goes on with that, whoever else is on that way.</summary>
    private bool isWayOut, retreats;
    private bool isWading;
    private bool wasMeleeAim;

    /// <summary>Whether he keeps a blow for an enemy whom the player still steers him to.</summary>
    private bool runsUp;

    /// <summary>Whether a run-up for a kick has moved him in this step.</summary>
    private bool runsUpToKick;

    public string Mode => Traits.Mode;

    public override string? Tip => opponents.IsAnyGuarded ? (Weapon.CanKick ? TipType.GuardKick : TipType.Guard)
        : opponents.Striker != null ? TipType.Striker : Weapon is { IsForBlows: true, IsAimHeld: true } && opponents.HasAttacker() ? TipType.Fists
        : interaction.Tip ?? Weapon.Tip
        ?? (Traits.CanBeFelled && IsAtCover != IsExposed && opponents.AreOnlyGunmen ? IsAtCover ? TipType.Cover : TipType.TakeCover
        : pdoManager.IsChestNear() ? TipType.Chest : walkedSeconds > SecondsUntilSprintTip ? TipType.Sprint : null);

    public bool ChargesJump => Traits.ChargesJump;

    public TransformerState TransformerState => playerManager.IsPlayerTransformer() ? TransformerState.Robot : TransformerState.None;

    /// <summary>How often a foot comes down, by how far the stick is pushed.</summary>
    public Curve StepFrequencyCurve { get; init; } = Curve.Lines((0, 0), (0.25f, 1.2f), (0.45f, 1.2f), (0.6f, 1.7f), (1, 2), (2, 2.6f));

    public bool IsAttacking => Fight.IsProcessed || (Movement.OnGround && Weapon.IsAttackHeld);

    public bool IsJumping => Movement.IsJumping;

    public bool IsDucking => cover.IsDucking;

    public bool IsAtCover => cover.IsAtCover;

    public bool IsExposed => cover.IsExposed;

    public double DuckedAt => cover.DuckedAt;
    public bool IsStanding => !IsStopped() && Movement.OnGround && !IsMoving && !Inputs.IsHeld(InputType.Jump);

    public bool IsBehindCover(Vector3 from) => !IsStopped() && cover.Hides(from);

    /// <summary>Traits of the form that he had when this mode last began.</summary>
    internal OnFootTraits Traits { get; private set; } = null!;

    internal ActorInputs Inputs { get; private set; } = null!;

    internal PlayerMovementController Movement { get; private set; } = null!;

    internal PlayerFightController Fight { get; private set; } = null!;

    internal OnFootWeapon Weapon { get; private set; } = null!;

    internal IPlayerPresenter Body => Presenter ?? throw new InvalidOperationException($"{this} has not started yet.");

    internal Body Rigidbody => Body.GetRigidbody()!;

    /// <summary>Whether he has begun a blow that has not landed yet.</summary>
    internal bool IsDrawingBack => Fight.IsDrawingBack;

    internal bool IsFighting => Fight.IsProcessed
        || (!runsUp && !Weapon.IsStrikingOtherwise && Weapon.IsForBlows && (Weapon.IsAttackHeld || Fight.HasWish)
            && Movement.OnGround && Fight.IsReadyToWork && Fight.IsRested);

    /// <summary>Whether the player tells him where to go.</summary>
    internal bool IsMoving => Inputs.Move != Vector2.Zero;

    private float Float => Math.Clamp(statsManager.GetStatValue(StatTypes.GravityReduce), 0, 1);

    private Animator Animator => Body.GetAnimator();

    public void PostResolved()
    {
        var ground = playerManager.GetGroundedLayerMask();
        Traits = OnFootTraits.Of(playerManager.GetArchetype());
        Inputs = new(inputManager);
        Movement = new(playerManager, new(1), SurfaceMaterial.Smooth, ground, soundManager, universalDialer, StepFrequencyCurve, statsManager,
            StepFrequencyCurve);
        Fight = new(meleeTargetManager, universalDialer, ground, soundManager, explosionManager, statsManager, npcManager, fightTurns)
        {
            // A constable who helps him against others is one, too.
            IsBystander = id => !fightTurns.IsAttacking(id, playerManager.GetPlayerID()) && !npcManager.IsPursuing(id, playerManager.GetPlayerID())
                && (pedestrianManager.IsContainsParentId(id) || streetScenes.IsContainsParentId(id) || npcManager.GetFraction(id) == FractionType.Civilian
                    || (npcManager.GetFraction(id) == FractionType.Police && opponents.HasAttacker())),
            FacesBoss = () => bossManager.FindTarget(Body.GetTransform().Position, FireDistance).TargetState == NPCTargetState.Active,
            ChestAtHand = pdoManager.FindChestAtHand,
            MissOf = MissOf,
            IsSteered = () => IsMoving || cameraManager.IsLookingAround(),
            IsSeenFromLeft = () => cameraManager.GetGameCameraTransform().ToLocal(playerManager.GetPlayerPosition()).X > 0,
            View = () => cameraManager.GetLookDirection().Flat().Unit(),
            WishedWay = () => IsMoving ? WishedWay() : null,
            Landed = () => cameraManager.StartCameraEffect(CameraEffectType.Push, 1),
            Stopped = place => Animator.Object.Find<IKReceiver>()?.TakeRebound(place),
        };
        Weapon = context.InjectDependenciesTo(new OnFootWeapon(this));
        humanHits = context.InjectDependenciesTo(new PlayerHumanHitVisualizer());
        stoneHits = context.InjectDependenciesTo(new StoneHitVisualizer());
        metalHits = context.InjectDependenciesTo(new TransformerHitVisualizer());
        splash = new(Effects, soundManager);
        opponents = context.InjectDependenciesTo(new OnFootOpponents(this));
        falls = context.InjectDependenciesTo(new OnFootFalls(this));
        interaction = context.InjectDependenciesTo(new OnFootInteraction(this));
        deepWater = context.InjectDependenciesTo(new OnFootWater(this));
        jumpCharge = new(this, defaultView);
        room = context.InjectDependenciesTo(new GrowingRoom(this));
        stoop = new(playerManager);
        cover = context.InjectDependenciesTo(new OnFootCover(this));
        feet = context.InjectDependenciesTo(new HeavyFeet(Clock));

        RefreshStats();
        statsManager.AddListener<StatsRecalculateEvent>(_ => RefreshStats(), EventContextType.Scene);
        playerManager.AddListener<PlayerStaminaChangeEvent>(news => Movement.IsExhausted = news.StaminaParameters.IsExhausted, EventContextType.Scene);
    }

    // Beginning and end.

    public override void Play() => Play(interpolate: true);

    public void Play(Vector3 velocity)
    {
        Play(interpolate: true);
        Rigidbody.Velocity = velocity;
        Movement.Skid();
    }

    public void Play(bool interpolate)
    {
        Traits = Movement.Traits = OnFootTraits.Of(playerManager.GetArchetype());
        Begin(currentActorProcessor);
        TakeBody();
        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, playerManager.GetArchetype().NoAimCameraConfigName);
        cameraManager.SetFollowTarget(Body.GetTransform(), interpolate);
        cameraManager.SetTransparencyAffectedMaterials(Body.GetModelHelper().Renderers);
        playerManager.ResetReduceDamageConfig();
        Weapon.Start();
        Listen();
        ShowControls();
        if (!Traits.HasHandsFree) room.Take();
    }

    public override void OnQuestRestart()
    {
        if (IsStopped()) Play();
        else ShowControls();
        if (IsStopped()) return;
        Rigidbody.Velocity = Vector3.Zero;
        falls.EndThrow();
    }

    protected override void Stop()
    {
        Inputs.StopListening();
        Weapon.Stop();
        interaction.Stop();
        deepWater.Stop();
        jumpCharge.Reset();
        falls.EndThrow();
        cover.End();
        stoop.End();
        Charge(false);
        Movement.LowerGuard();
        Movement.DeInit();
        Fight.Release();
        Fight.Reset();
        Fight.ShowArc();
        opponents.Forget();
        Animator.Release(PlayerAnimationsContainer.ResetHash);
        slowingValue = 0;
        base.Stop();
    }

    private void TakeBody()
    {
        var body = Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        body.SetAnimatorController(World.Animation.GetMachine(Traits.Machine));
        Animator.Set(PlayerAnimationsContainer.LandingPaceHash, 1 + statsManager.GetStatValue(StatTypes.FallDefence));
        body.Rigidbody.IsKinematic = false;
        body.ResetCloakColliders();
        Movement.Init(body.Rigidbody, body.GetMainCollider(), Animator, Traits.JumpPower);
        stoop.Begin(body.GetMainCollider(), Animator);
        RefreshWeight();
        Fight.IsFighterTransformer = playerManager.IsPlayerTransformer();
        Fight.IsCareful = Traits.CanBeFelled;
        Fight.Init(body.Rigidbody, Animator, playerManager.GetPlayerID(), body);
        Animator.Pull(PlayerAnimationsContainer.ResetHash);
        lastPosition = body.Transform.Position;
        falls.Stand();
    }

    private void Listen()
    {
        Inputs.FollowMove();
        Inputs.FollowButton(InputType.Sprint, evenIfDownAlready: true);
        Inputs.FollowButton(InputType.Jump);
        Inputs.FollowButton(InputType.Aim, evenIfDownAlready: true);
        Inputs.OnPress(InputType.Interact, interaction.Interact);
        Inputs.OnPress(InputType.Parachute, falls.OpenParachute);
        Inputs.OnPress(InputType.SelfieStick, TakeSelfie);
    }

    private void TakeSelfie()
    {
        if (!Traits.HasHandsFree) commonGameUIController.CreateInGameLocalisationMessage("SelfieNeedsHands", MessageType.Undefined);
        else if (PlayerActorUtils.FindSelfieStick(databaseManager, storageManager) == null)
        {
            commonGameUIController.CreateInGameLocalisationMessage("NeedLongArm", MessageType.Undefined);
            inventoryManager.OfferShop("Weapon/Melee/SelfieStick");
        }
        else if (Weapon.CanTakeSelfie) HandOver(selfiePlayerActor);
        else commonGameUIController.CreateInGameLocalisationMessage("SelfieNeedsRest", MessageType.Undefined);
    }

    private void ShowControls()
    {
        notification.RemoveNotification(SituationType.Drowning);
        notification.RemoveNotification(SituationType.Rusting);
        defaultUIController.ToggleWrapUpParachuteButton(false);
        if (!defaultView.IsActive() && !blackScreenView.IsActive()) defaultView.Open();
        defaultView.ChangeRightControlPanel(RightControlPanelType.Walking);
        defaultView.ToggleCrosshair(true);
    }

    private void RefreshStats()
    {
        Movement.SetAdditionalSpeed(statsManager.GetStatValue(StatTypes.RunSpeed));
        Movement.SetAdditionalJumpForce(statsManager.GetStatValue(StatTypes.JumpForce));
        RefreshWeight();
    }

    internal void RefreshWeight() => Movement.SetGravityReduce(Float + Traits.Weightlessness + deepWater.Buoyancy);

    // Frames and steps.

    public override void ProcessUpdate() => Weapon.Process(IsFighting);

    public override void ProcessFixedUpdate()
    {
        interaction.Process();
        walkedSeconds = IsMoving && !Inputs.IsHeld(InputType.Sprint) ? walkedSeconds + Clock.Delta : 0;
        CountWay();
        // He stands up before a jump, or he would stay as small in the air.
        bool isStanding = Movement.OnGround && !IsMoving && !Inputs.IsHeld(InputType.Jump);
        cover.Process(canDuck: Traits.CanBeFelled, mayDuck: isStanding && !IsFighting && Weapon.CanBeLow);
        if (IsDucking) Movement.LowerWeapon();
        if (Movement.OnGround) stoop.Process(IsDucking);
        if (Weapon.IsMeleeAim && !wasMeleeAim) Fight.Press();
        wasMeleeAim = Weapon.IsMeleeAim;
        if (Weapon.IsStrikingOtherwise) Fight.GiveWay();
        if (Fight.IsRecovering && IsMoving && !Fight.HasWish && !Weapon.IsMeleeAim) Fight.WalkOut();
        runsUp = IsMoving && !Fight.IsProcessed && (Weapon.IsMeleeAim || Fight.HasWish) && opponents.HasAttacker(FireDistance) && !Fight.IsAnybodyNear();
        bool isFighting = IsFighting;
        if (isFighting || !IsMoving) standsUntil = Clock.Now;
        isWayOut = IsMoving && opponents.IsWayOut(WishedWay());
        if (isFighting || !isWayOut) facesUntil = Clock.Now + (opponents.AreSeveral ? BacksAwayFromSeveral : BacksAwaySeconds);
        retreats = isWayOut || (retreats && IsMoving && !isFighting);
        if (isFighting) Strike();
        else if (runsUpToKick) SetCamera();
        if (!(isFighting || runsUpToKick) || !Fight.OnGround) Move();
        runsUpToKick = false;
        Fight.ShowArc();
        if (!IsStopped()) CheckWater();
    }

    public override void ProcessLateUpdate()
        => fakeShadowManager.DrawShadow(playerManager.GetPlayerID(), new(Body.GetTransform()), Body.GetModelHelper().ShadowSettings);

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex == 0) Weapon.IKController.ProcessPlayerAnimatorIK();
    }

    /// <summary>Runs a step nearer to somebody who lies, whom he will kick; false once he is there, or the player takes him back.</summary>
    internal bool RunUpToKick(bool isThere) => runsUpToKick = Inputs.Move.Y >= 0 && Fight.RunUp(isThere);

    private void Strike()
    {
        // Blows at the air are no fight: from close by he would be cut off at the waist.
        if (Fight.Opponent != null) fightViewUntil = Clock.Now + FightViewSeconds;
        SetCamera();
        if (Weapon.IsThrowing) Fight.Reset();
        else if (Inputs.Move.Y < 0 && Fight.IsChase && !Weapon.IsMeleeAim) Fight.Release();
        else Fight.MoveAndAttackProcess();
        Movement.LowerGuard();
        Movement.RestartAlternativeIdleTimer();
    }

    /// <summary>Degrees by which a place lies beside the crosshair or straight ahead of him, or beside the way that he wants to go.</summary>
    private float MissOf(Vector3 place)
    {
        var (look, ray) = (cameraManager.GetLookDirection().Flat(), cameraManager.GetShootRay());
        var way = (place - Body.GetTransform().Position).Flat();
        float miss = Vectors.Angle(way, look);
        // Whoever stands behind him may be right before the camera.
        if (Vector3.Dot(way, look) > 0) miss = MathF.Min(miss, Vectors.Angle((place - ray.Origin).Flat(), ray.Direction.Flat()));
        if (!IsMoving) return miss;
        return MathF.Min(miss + ViewHandicap, Vectors.Angle(way, WishedWay()));
    }

    /// <summary>The direction in which the player steers him.</summary>
    private Vector3 WishedWay()
    {
        float turn = float.RadiansToDegrees(MathF.Atan2(Inputs.Move.X, Inputs.Move.Y));
        return Vector3.Transform(cameraManager.GetLookDirection().Flat(), Rotations.Yaw(turn));
    }

    private void Move()
    {
        bool wasOnGround = Movement.OnGround;
        float upwardSpeed = Rigidbody.Velocity.Y;
        if (IsMoving || !wasOnGround || Fight.IsToReleaseController) Fight.Release();
        SetCamera();

        if (retreats) Fight.Dodge(WishedWay(), Clock.Now - standsUntil);
        if (isWayOut || (IsMoving && Inputs.IsHeld(InputType.Sprint))) fightTurns.NoteBreakout(playerManager.GetPlayerID(), WishedWay());
        if (IsMoving) pedestrianManager.MakeWay(Body.GetTransform().Forward.Flat().Unit());
        var wish = ReadWish();
        Charge(wish.SprintInput && !Traits.CanBeFelled);
        Movement.MoveProcess(wish);
        if (wish.AimInput) Fight.NoteAiming();
        if (!Traits.CanBeFelled) FeelGround(wasOnGround, upwardSpeed);
        falls.Process(wasOnGround, upwardSpeed);
    }

    private void Charge(bool charges)
    {
        if (Body is ComplexPlayerPresenter upright) upright.Charges = charges;
    }

    /// <summary>
    /// Chooses the camera: over his shoulder while he aims, and while he stands in a fight. As soon as he walks it is that of a walk, but no wall may push
    /// it onto him while he is attacked.
    /// </summary>
    private void SetCamera()
    {
        var form = playerManager.GetArchetype();
        if (opponents.HasAttacker()) fightViewUntil = Clock.Now + FightViewSeconds;
        opponents.Refresh(mayTurn: !retreats);
        cameraManager.SetConfig(Weapon.IsRaised && Weapon.HasRange ? Weapon.IsAimHeld ? form.SightsCameraConfigName : form.AimCameraConfigName
            : Clock.Now < fightViewUntil && (IsFighting || !IsMoving) ? form.AimCameraConfigName
            : opponents.HasAttacker(FireDistance) ? form.UnderFireCameraConfigName : form.NoAimCameraConfigName);
    }

    private void FeelGround(bool wasOnGround, float upwardSpeed)
    {
        var place = Body.GetTransform().Position;
        if (!wasOnGround && Movement.OnGround) feet.Land(place, -upwardSpeed);
        if (Movement.IsSkidding) feet.Slide(place, Rigidbody.Velocity);
    }

    private HumanoidMovementInput ReadWish()
    {
        bool facesView = Weapon.IsInUse && Weapon.HasRange;
        bool canSprint = !Weapon.IsInUse && playerManager.IsEnoughStaminaForAction(StaminaActionType.Sprint, 1);
        return new()
        {
            ForwardInput = Inputs.Move.Y,
            SideInput = Inputs.Move.X,
            LookDirection = cameraManager.GetLookDirection(),
            JumpInput = Traits.ChargesJump ? jumpCharge.Process(Inputs.IsHeld(InputType.Jump)) : Inputs.IsHeld(InputType.Jump),
            JumperMovement = falls.IsThrown,
            AimInput = facesView && !Weapon.IsSkipAim,
            IsSkipAim = facesView,
            SprintInput = Inputs.IsHeld(InputType.Sprint) && IsMoving && canSprint,
            Opponent = FindGuarded(),
            IsAttacked = opponents.HasAttacker(FireDistance),
            MoveSpeedInfluence = (1 - slowingValue) * (isWading || deepWater.IsUnder ? SpeedWalkingWater : 1),
        };
    }

    /// <summary>The opponent toward whom he keeps his guard up: while he stands, steps aside or has just begun to step back.</summary>
    private Vector3? FindGuarded()
    {
        if (!Traits.CanBeFelled || !Weapon.IsForBlows || Inputs.IsHeld(InputType.Sprint) || Inputs.IsHeld(InputType.Jump)) return null;
        return !IsMoving || (isWayOut && Clock.Now < facesUntil) ? opponents.Guarded : null;
    }

    private void CheckWater()
    {
        var feet = Body.GetTransform().Position;
        var water = waterManager.GetWaterInteractionType(feet);
        Movement.IsInWater = waterManager.IsInWater(feet, out float surface);
        if (Movement.IsInWater) splash.Stir(feet, surface, isSwimming: false);
        isWading = water == WaterInteractionType.Walking;
        deepWater.Process(water is WaterInteractionType.Swimming or WaterInteractionType.Underwater, splash, surface);
    }

    /// <summary>Adds to the distance statistics in whole metres.</summary>
    private void CountWay()
    {
        var position = Body.GetTransform().Position;
        if (Movement.OnGround && IsMoving) uncountedWay += Vector3.Distance(position, lastPosition);
        lastPosition = position;
        if (uncountedWay < 1) return;
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Walking, (int)uncountedWay);
        uncountedWay %= 1;
    }

    // What others ask of him, and do to him.

    public override bool IsCanShoot() => Traits.CanShoot;

    public override bool IsCanEquip(IPlayerWeapon playerWeapon) => Traits.CanShoot;

    public override Vector3 GetNPCTargetOffset()
    {
        float height = cover.AimShare * playerManager.GetModelHeight();
        return Vector3.UnitY * (IsDucking ? height : MathF.Max(1, height));
    }

    public override bool IsOnGround() => Movement.OnGround;

    public override void ApplyWeapon(IWeapon? weapon) => Weapon.Apply(weapon);

    /// <summary>Lets go of the weapon for some seconds, in which something else needs the hands.</summary>
    public void SetIkToZeroForTime(float time) => Weapon.IKController.SetIkWeightToZeroForTime(time);

    public void SlowMovement(float slowingValue) => this.slowingValue = slowingValue;

    public override void PlayerStepOnJumper(Vector3 force) => falls.StepOnJumper(force);

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        if (IsStopped()) return false;
        Fight.Release();
        if (!PlayerActorUtils.TeleportPlayer(Presenter, pos, rot)) return false;
        Rigidbody.Velocity = Vector3.Zero;
        lastPosition = pos;
        falls.Stand();
        cameraManager.ResetCameraToDefaultPosition();
        return true;
    }

    /// <summary>
    /// Handles collisions. People who rush at him do him damage, but don't fell him. Off a slow car into which he runs himself he only stumbles,
    /// unless he is thrown against it.
    /// </summary>
    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (IsStopped() || collision.Normal.Y >= DotResultForIgnoreCollision) return;
        if (!Traits.CanBeFelled)
        {
            if (playerManager.IsPlayerTransformer()) interaction.Bump(otherID);
            return;
        }
        bool isPerson = npcManager.IsContainsParentId(otherID) || pedestrianManager.IsContainsParentId(otherID);
        var impact = isPerson ? WithoutOwnSpeed(collision) : WithoutOwnJump(collision);
        if (!ModelUtils.IsEnoughForceForRagdoll(impact, Body.GetTransform().Forward, ModelUtils.HeroForceCheck, out float speed)) return;
        bool stumbles = Movement.OnGround && ModelUtils.IsSlowAndHeavy(collision);
        if (!stumbles) PlayerActorUtils.Hurt(playerManager, speed, DamageType.Collision, collision.Point, collision.RelativeVelocity.Unit(), otherID);
        if (!isPerson && !stumbles)
        {
            ThrowToRagdoll();
            return;
        }
        // Somebody walks into him from the side of the picture: he has to hear and see what has hurt him.
        soundManager.Play(SoundType.BodyToBody, collision.Point, 0);
        Animator.Object.Find<IKReceiver>()?.TakeHit(collision.Point, collision.RelativeVelocity.Unit(), isBlow: true, equilibriumDamage: 0);
    }

    /// <summary>
    /// Leaves only the speed that the other one brings. A sprint and the steps of a passer-by who comes towards him would together be hard enough
    /// to hurt, and on a busy path he would lose his health to people who do nothing to him.
    /// </summary>
    private static Contact WithoutOwnSpeed(in Contact collision) => collision with { RelativeVelocity = collision.OtherVelocity };

    /// <summary>
    /// Subtracts his own jumping speed from an impact, which does no damage; that of a lorry he jumped from, or of whatever comes at him, does.
    /// </summary>
    private Contact WithoutOwnJump(in Contact collision)
    {
        Vector3 jump = Movement.JumpVelocity, own = collision.Velocity;
        var jumped = own.Flat().ClampLength(jump.Flat().Length()).WithY(Math.Clamp(own.Y, 0, jump.Y));
        return collision with { RelativeVelocity = collision.RelativeVelocity + jumped };
    }

    public override void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType)
    {
        if (sensorType == CollisionSensorType.MeleeFight && col.Object.Find<ISourceWithID>() is { } source) Fight.SourceInFrontPlayer(source);
    }

    public override void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType)
    {
        if (sensorType == CollisionSensorType.MeleeFight && col.Object.Find<ISourceWithID>() is { } source) Fight.SourceOutFrontPlayer(source);
    }

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        var hits = playerManager.GetArchetype().HittableType switch
        {
            HittableType.Mechanism => metalHits,
            HittableType.Stone => stoneHits,
            _ => humanHits,
        };
        hits.Show(damage, damageType, hitPos, hitDir);
    }

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (!Traits.CanBeFelled || damageType == DamageType.Acid || statsManager.GetStatValue(StatTypes.ExplosionRagdollResistance) > 0) return;
        ThrowToRagdoll();
        ragdollPlayerActor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    public override void PlayerDie() => ThrowToRagdoll();

    // Ways into other modes.

    public void ForceInteract(int id) => interaction.SelectVehicle(id, isForceTeleport: true);

    public void ChangeShape() => interaction.Interact();

    public int VehicleAtHand => interaction.VehicleAtHand;

    public void GetIn(int vehicleId) => interaction.SelectVehicle(vehicleId, isForceTeleport: false);

    public bool IsCanStartFly() => true;

    public void StartFly() => HandOver(flyPlayerActor);

    public bool IsCanStartClimb() => true;

    public void StartClimb(WallClimbAbilityParameters parameters)
    {
        if (TryStop()) wallClimbPlayerActor.Play(parameters);
    }

    public bool IsCanStartRopeShoot() => !Weapon.IsShootingOrReloading;

    public void OnRopeShootStart()
    {
        if (TryStop()) ropeFlyActor.Play(Movement.OnGround, isInWater: false);
    }

    public void GoToPoint(Transform point)
    {
        if (TryStop()) goToPointPlayerActor.Play(point);
    }

    public void SetupPrisonActor(Action onJailExit, Vector3 position, Quaternion rotation)
    {
        if (TryStop()) prisonerPlayerActor.Play(onJailExit, position, rotation);
    }

    public bool CanLaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters)
        => Traits.HasHandsFree && additionalActivityActorManager.TryGetAdditionalActivityActor(activityObject, parameters, out _);

    public void LaunchAdditionalActivity(IAdditionalActivityObject activityObject, IAdditionalActivityParameters parameters)
        => additionalActivityActorManager.Launch(activityObject, parameters, Stop);

    public void TakeForm()
    {
        if (IsStopped()) return;
        HandOver(this);
    }

    public void ChangeTransformerState() => interaction.ChangeShape();

    internal void ThrowToRagdoll() => HandOver(ragdollPlayerActor);
}
