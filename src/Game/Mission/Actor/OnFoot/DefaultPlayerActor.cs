using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Dialing;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.GameConditions;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.StandIns;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Melee;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Events;
using Halyard.Game.Mission.StandIns;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.World.Shadows;
using Halyard.Game.Mission.World.Water;

namespace Halyard.Game.Mission.Actor.OnFoot;

/// <summary>
/// The hero on his feet: he walks, jumps, fights and aims, and from here all other control modes begin. How he moves, strikes and holds
/// his weapon is up to the three controllers; this class decides which of them has its turn.
/// </summary>
[Singleton]
public sealed class DefaultPlayerActor : PlayerActor, IDefaultPlayerActor, IArchetypeActor, IMutantActor, IAvailableToFlyActor,
    IAvailableToClimbActor, IPostResolved
{
    private const float MinVelocityToHardLanding = -20, HardLandingDamageMultiplier = 2;
    private const float MinYVelocityForGliding = -8, MinFreeDistanceForGliding = 10;
    private const float DotResultForIgnoreCollision = 0.9f;
    private const float MinSkateBoardingSkillValue = 0.5f, RotationLimitAngle = 35;
    private const float DefaultDelayAimTime = 0.5f;
    private const float JumperForceMultiplier = 1.2f, InAirFromJumper = 0.2f, ForceJumpMagnitude = 40;
    private const float SpeedWalkingWater = 0.5f;
    private const float VehicleCheckRadius = 3, CheckVehicleInterval = 0.5f, TutorialVehicleCheckRadius = 50;
    private const float LeastInput = 0.01f, ShoulderHeight = 1.4f;

    /// <summary>Seconds in which the weapon follows when the view falls on something nearer or farther.</summary>
    private const float FocusLag = 0.1f;

    private static readonly ForceCheckParametrs ForceCheck = new(ModelUtils.MassForceMultiplier, ModelUtils.MinBigMassObjectMagnitude);

    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IStatsManager statsManager = null!;
    [Inject] private IStorageManager storageManager = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ISoundManager soundManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IMeleeTargetManager meleeTargetManager = null!;
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] private IVehicleManager[] vehicleManagers = null!;
    [Inject] private IGameStatisticsManager gameStatisticsManager = null!;
    [Inject] private IGameConditionManager gameConditionManager = null!;
    [Inject] private INotification notificationManager = null!;
    [Inject] private IDefaultView defaultView = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IVehicleInteractUIController interactUIController = null!;

    [Inject] private IRagdollPlayerActor ragdollPlayerActor = null!;
    [Inject] private IGoToPointPlayerActor goToPointPlayerActor = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private ISpecialVehiclePlayerActor[] specialVehiclePlayerActors = null!;
    [Inject] private ISwimmingPlayerActor swimingPlayerActor = null!;
    [Inject] private ISkateboardPlayerActor skateBoardPlayerActor = null!;
    [Inject] private IFreeFallPlayerActor fallPlayerActor = null!;
    [Inject] private IParachutePlayerActor parachutePlayerActor = null!;
    [Inject] private IFlyPlayerActor flyPlayerActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbPlayerActor = null!;
    [Inject] private ISelfieStickPlayerActor selfiePlayerActor = null!;
    [Inject] private IDefaultTransformerActor defaultTransformerActor = null!;
    [Inject] private IFakeShadowManager fakeShadowManager = null!;
    [Inject] private IArchetypeActor[] archetypeActors = null!;

    private readonly DefaultPlayerActorIKController ikController = new();
    private PlayerMovementController movementController = null!;
    private PlayerFightController fightController = null!;
    private VehicleSearch vehicleSearch = null!;
    private SlowUpdateProc slowUpdateProc = null!;

    private Vector2 keyInput;
    private bool jumpInput;
    private bool sprintInput;
    private bool aimInput;
    private Vector3 lastPosition;
    private float walkedWay;
    private float focusDistance = 50;

    private IWeapon? playerWeapon;
    private bool skipAim;
    private bool selfieStickEquipped;
    private float aimDelayTime;

    private bool inAirFromJumper;
    private float airJumperTimer;
    private Vector3 startJumperForce;

    private bool isCanSkating;
    private bool canUseParachute;
    private float addFallDefence;
    private float slowingValue;
    private WaterInteractionType waterInteractionType;

    /// <summary>How often a foot comes down, by how far the stick is pushed.</summary>
    public Curve StepFrequencyCurve { get; init; } = Curve.Lines((0, 0), (0.25f, 1.2f), (0.45f, 1.2f), (0.6f, 1.7f), (1, 2), (2, 2.6f));

    public bool IsAttacking => fightController.IsProcessed || (movementController.OnGround && IsAttackHeld);

    public bool IsJumping => movementController.IsJumping;

    private bool HasRangeWeapon => playerWeapon?.HasRange() == true;

    private bool IsCurrentWeaponGrenade => playerWeapon?.WeaponType == WeaponType.Grenade;

    private bool IsSkipAim => skipAim || !abilityManager.IsCanShot();

    private bool IsMoving => keyInput != Vector2.Zero;

    private bool IsAttackHeld => aimInput || playerWeaponManager.IsSlotShooting(ShotSlot.Shoot);

    /// <summary>The player wants to strike, and has nothing to shoot with.</summary>
    private bool IsMeleeAim => !HasRangeWeapon && !IsSkipAim && IsAttackHeld && !playerWeaponManager.IsSlotShooting(ShotSlot.Throw);

    private bool IsFighting => fightController.IsProcessed || (IsMeleeAim && movementController.OnGround && fightController.IsReadyToWork);

    private bool IsAiming => !IsSkipAim && (aimInput || playerWeaponManager.IsShooting());

    private IPlayerPresenter Body => Presenter ?? throw new InvalidOperationException($"{this} has not started yet.");

    private Animator Animator => Body.GetAnimator();

    private Body Rigidbody => Body.GetRigidbody()!;

    public void PostResolved()
    {
        var ground = playerManager.GetGroundedLayerMask();
        movementController = new(playerManager, new(1), SurfaceMaterial.Smooth, ground, soundManager, universalDialer, StepFrequencyCurve,
            statsManager, StepFrequencyCurve);
        fightController = new(meleeTargetManager, universalDialer, ground, soundManager, explosionManager, statsManager, npcManager);
        vehicleSearch = new(vehicleManagers, World.Layers.Mask(MissionLayers.Sources));
        slowUpdateProc = new(RefreshInteractButton, CheckVehicleInterval);
        playerManager.AddListener<PlayerStaminaChangeEvent>(news => movementController.StaminaAnimationState = news.StaminaParametrs.IsExhausted ? 1 : 0,
            EventContextType.Scene);
        storageManager.AddListener<StorageChangeCountEvent>(_ => CanUseParachute(), EventContextType.Scene);
        CanUseParachute();
    }

    /// <summary>A robot starts as a robot.</summary>
    public override void Play()
    {
        if (slotsManager.GetEquippedArchetype() is { IsTransformer: true } && !AbsentActors.IsAbsent(defaultTransformerActor))
            defaultTransformerActor.Play();
        else Play(true);
    }

    public void Play(string archetypeName, Vector3 velocity, Vector3 angularVelocity) => Play(false);

    public void Play(bool interpolate)
    {
        notificationManager.RemoveNotification(SituationType.Drowning);
        notificationManager.RemoveNotification(SituationType.Rusting);
        ResetInputs();
        Begin(currentActorProcessor);
        Take(playerManager.ChangePlayerPresenter<ComplexPlayerPresenter>());
        cameraManager.SetMode(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Default);
        cameraManager.SetFollowTarget(Body.GetTransform(), interpolate);
        cameraManager.SetTransparencyAffectedMaterials(Body.GetModelHelper().Renderers);

        ikController.Init(Body);
        ikController.TryRemoveIKPoints();
        Rigidbody.IsKinematic = false;
        movementController.Init(Rigidbody, Body.GetMainCollider(), Animator, HumanoidMovementController.DefaultJumpPower);
        fightController.Init(Rigidbody, Animator, playerManager.GetPlayerID(), (IHumanoidPresenter)Body);
        Animator.Pull(PlayerAnimationsContainer.ResetHash);
        Body.ResetCloakColliders();
        if (playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) is { } weapon) ApplyWeapon(weapon);
        Listen();
        RefreshStats();
        defaultUIController.ToggleWrapUpParachuteButton(false);
        if (!defaultView.IsActive()) defaultView.Open();
        defaultView.ChangeRightControlPanel(RightControllPanelType.Walking);
        defaultView.ToggleCrosshair(true);
        lastPosition = Body.GetTransform().Position;
    }

    public override void ProcessUpdate()
    {
        bool isFighting = IsFighting;
        if (!isFighting)
        {
            ikController.SetAiming(HasRangeWeapon && !IsSkipAim && !IsCurrentWeaponGrenade && (IsAiming || IsAimFlagSet));
            var aim = FindAim();
            ikController.SetPlayerLookAtDirection(aim);
            ikController.SetRoom(FindRoom(aim));
            Animator.Set(PlayerAnimationsContainer.AimWithGrenadeHash, playerWeaponManager.IsSlotShooting(ShotSlot.Throw));
        }
        else ikController.SetAiming(false);
        defaultView.SwitchShootButtons(!selfieStickEquipped ? ShootButtonType.Shoot
            : !isFighting && movementController.OnGround && !IsAiming ? ShootButtonType.Selfie : ShootButtonType.None);
        Body.ShowWeapon(!IsWeaponHiddenByRunning() && playerWeaponManager.GetLastUsedControl()?.IsShow() != false);
    }

    public override void ProcessLateUpdate()
        => fakeShadowManager.DrawShadow(playerManager.GetPlayerID(), new(Presenter!.GetTransform()), Presenter.GetModelHelper().ShadowSettings);

    public override void ProcessFixedUpdate()
    {
        slowUpdateProc.ProceedOnFixedUpdate();
        CountWay();
        if (IsFighting)
        {
            if (playerWeaponManager.IsSlotShooting(ShotSlot.Throw)) fightController.Reset();
            else if (IsMoving && fightController.IsChase && !IsMeleeAim) fightController.Release();
            else fightController.MoveAndAttackProcess();
            movementController.RestartAlternativeIdleTimer();
            if (!fightController.OnGround) Move();
        }
        else Move();
        if (!IsStopped()) CheckWater();
    }

    public override bool IsCanShoot() => true;

    public override bool IsOnGround() => movementController.OnGround;

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex == 0) ikController.ProcessPlayerAnimatorIK();
    }

    public override void ApplyWeapon(IWeapon? weapon)
    {
        playerWeapon = weapon;
        if (weapon == null) return;
        var range = weapon as IRangeWeapon;
        skipAim = range?.SkipAim == true || weapon.WeaponType == WeaponType.AbilityWeapon;
        bool isAimed = weapon.HasRange() && !IsSkipAim;
        Animator.Set(PlayerAnimationsContainer.HasWeaponHash, isAimed);
        if (weapon is IMeleeWeapon melee)
        {
            fightController.SetMeleeFightMoveInfos(melee.Moves);
            fightController.SetWeapon(melee, melee.GameplayModel == null ? null : Body.GetMuzzleTransform());
        }
        selfieStickEquipped = playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot)?.WeaponAbility == "SelfieStick";
        aimDelayTime = isAimed ? MathF.Max(DefaultDelayAimTime, range?.ThrowUpDelay ?? 0) : 0;
        SetWeaponDelay(aimDelayTime);
        if (isAimed && range != null) ikController.SetWeaponConfig(range);
        else ikController.TryRemoveIKPoints();
    }

    /// <summary>The hands are needed for a moment.</summary>
    public void SetIkToZeroForTime(float time) => ikController.SetIkWeightToZeroForTime(time);

    public override bool TeleportPlayer(Vector3 pos, Quaternion rot, bool isForceTeleport)
    {
        fightController.Release();
        if (!PlayerActorUtils.TeleportPlayer(Presenter, pos, rot)) return false;
        Rigidbody.Velocity = Vector3.Zero;
        lastPosition = pos;
        cameraManager.ResetCameraToDefaultPosition();
        return true;
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (IsStopped() || collision.Normal.Y >= DotResultForIgnoreCollision) return;
        if (!ModelUtils.IsEnoughForceForRagdoll(collision, Body.GetTransform().Forward, ForceCheck, out float relativeSpeed)) return;
        playerManager.Hit(new()
        {
            OwnerId = ownerID,
            OtherId = otherID,
            Damage = relativeSpeed,
            DamageType = DamageType.Collision,
            HitPos = collision.Point,
            HitDir = collision.RelativeVelocity.Unit(),
        });
        if (!npcManager.IsContainsParentId(otherID)) ThrowToRagdoll();
    }

    public override void OnPlayerTriggerEnter(Collider col, CollisionSensorType sensorType)
    {
        if (sensorType == CollisionSensorType.MeleeFight && col.Object.Find<ISourceWithID>() is { } source)
            fightController.SourceInFrontPlayer(source);
    }

    public override void OnPlayerTriggerExit(Collider col, CollisionSensorType sensorType)
    {
        if (sensorType == CollisionSensorType.MeleeFight && col.Object.Find<ISourceWithID>() is { } source)
            fightController.SourceOutFrontPlayer(source);
    }

    public override void PlayerExplode(Vector3 explosionDirection, DamageType damageType, float force, ForceMode applyForceMode)
    {
        if (damageType == DamageType.Acid || statsManager.GetStatValue(StatTypes.ExplosionRagdollResistance) > 0) return;
        ThrowToRagdoll();
        ragdollPlayerActor.PlayerExplode(explosionDirection, damageType, force, applyForceMode);
    }

    public override void PlayerDie() => ThrowToRagdoll();

    public override void PlayerHit(float damage, DamageType damageType, Vector3 hitPos, Vector3 hitDir)
    {
        // Whoever hurts himself by falling has other troubles.
        if (!IsStopped() && damageType is not (DamageType.Simple or DamageType.Collision or DamageType.Water))
            Animator.Pull(PlayerAnimationsContainer.MeleeHitHash);
    }

    public override void PlayerStepOnJumper(Vector3 force)
    {
        if (inAirFromJumper)
        {
            Rigidbody.Velocity = Vector3.Zero;
            startJumperForce = (startJumperForce * JumperForceMultiplier).ClampLength(ForceJumpMagnitude);
            force = force.Unit() * startJumperForce.Length();
        }
        else startJumperForce = force;
        movementController.ApplyAdditionalJump(force);
        airJumperTimer = 0;
        inAirFromJumper = true;
    }

    public override void OnQuestRestart()
    {
        if (IsStopped())
        {
            Play();
            return;
        }
        Rigidbody.Velocity = Vector3.Zero;
        inAirFromJumper = false;
        if (!defaultView.IsActive()) defaultView.Open();
    }

    public void SlowMovement(float slowingValue) => this.slowingValue = slowingValue;

    // Ways out of this mode that others ask for.

    public void GoToPoint(Transform point)
    {
        Stop();
        goToPointPlayerActor.Play(point);
    }

    public void ForceInteract(int id) => SelectVehicle(id, true);

    public bool IsCanStartFly() => !AbsentActors.IsAbsent(flyPlayerActor);

    public void StartFly() => HandOver(flyPlayerActor);

    public bool IsCanStartClimb() => !AbsentActors.IsAbsent(wallClimbPlayerActor);

    public void StartClimb(WallClimbAbilityParameters parameters)
    {
        if (!IsCanStartClimb()) return;
        Stop();
        wallClimbPlayerActor.Play(parameters);
    }

    public bool IsCanStartRopeShoot() => !AbsentActors.IsAbsent(ropeFlyActor) && !playerWeaponManager.IsShooting()
        && playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo().IsReloading() != true;

    public void OnRopeShootStart()
    {
        bool isOnGround = movementController.OnGround;
        Stop();
        ropeFlyActor.Play(isOnGround, false);
    }

    public void ChangeArchetypeActor(Type type)
    {
        var next = Array.Find(archetypeActors, actor => actor.GetType() == type)
            ?? throw new ArgumentException($"ACTOR {type.Name} NOT FOUND", nameof(type));
        HandOver(next);
    }

    public void CanUseParachute() => canUseParachute = PlayerActorUtils.CanUseParachute(storageManager, slotsManager);

    public void ResetInputs()
    {
        keyInput = Vector2.Zero;
        jumpInput = sprintInput = false;
    }

    protected override void Stop()
    {
        ikController.DeInit();
        movementController.DeInit();
        fightController.Release();
        fightController.Reset();
        StopListening();
        jumpInput = aimInput = inAirFromJumper = false;
        airJumperTimer = slowingValue = 0;
        defaultUIController.ToggleParachuteButton(false);
        interactUIController.ToggleInteractButton(false);
        defaultView.SwitchShootButtons(ShootButtonType.Shoot);
        Animator.Release(PlayerAnimationsContainer.ResetHash);
        Body.ShowWeapon(true);
        SetWeaponDelay(0);
        base.Stop();
    }

    private bool IsAimFlagSet => Animator.GetFlag(HumanoidAnimationsContainer.AimAnimationParameterHash);

    /// <summary>Starts another mode, unless the game does not have it yet.</summary>
    private void HandOver(IPlayerActor next)
    {
        if (AbsentActors.IsAbsent(next)) return;
        Stop();
        next.Play();
    }

    private void ThrowToRagdoll()
    {
        if (IsStopped()) return;
        Stop();
        ragdollPlayerActor.Play();
    }

    private void Move()
    {
        bool isOnGroundBefore = movementController.OnGround;
        if (IsMoving || !isOnGroundBefore || fightController.IsToReleaseController) fightController.Release();
        float fallSpeed = Rigidbody.Velocity.Y;
        cameraManager.SetConfig(IsAimFlagSet && HasRangeWeapon ? ThirdPersonConfigType.Aim : ThirdPersonConfigType.Default);

        bool isShooting = (aimInput && !IsCurrentWeaponGrenade) || playerWeaponManager.IsShooting();
        var input = new HumanoidMovementInput
        {
            ForwardInput = keyInput.Y,
            SideInput = keyInput.X,
            LookDirection = cameraManager.GetLookDirection(),
            JumpInput = jumpInput,
            JumperMovement = inAirFromJumper,
            AimInput = isShooting && !IsSkipAim && HasRangeWeapon,
            SprintInput = sprintInput && !isShooting && playerManager.IsEnoughStaminaForAction(StaminaActionType.Sprint, 1),
            IsSkipAim = isShooting && HasRangeWeapon,
            MoveSpeedInfluence = waterInteractionType == WaterInteractionType.Walking ? SpeedWalkingWater : 1 - slowingValue,
        };
        movementController.MoveProcess(input);
        if (input.AimInput) fightController.NoteAiming();
        CheckFall(isOnGroundBefore, fallSpeed);
    }

    private void CheckFall(bool isOnGroundBefore, float fallSpeed)
    {
        bool isOnGround = movementController.OnGround;
        if (!isOnGround && !isOnGroundBefore)
        {
            var place = Body.GetTransform().Position;
            if (fallSpeed > MinYVelocityForGliding && !inAirFromJumper) return;
            if (World.Physics.Ray(place, -Vector3.UnitY, MinFreeDistanceForGliding, playerManager.GetGroundedLayerMask()).Found) return;
            if (!inAirFromJumper) HandOver(fallPlayerActor);
            else if (fallSpeed <= 0) defaultUIController.ToggleParachuteButton(canUseParachute);
        }
        else if (isOnGround && !isOnGroundBefore && !inAirFromJumper) CheckHardLanding(fallSpeed);
        else if (isOnGround && inAirFromJumper)
        {
            airJumperTimer += Clock.Delta;
            if (airJumperTimer < InAirFromJumper) return;
            inAirFromJumper = false;
            defaultUIController.ToggleParachuteButton(false);
        }
    }

    private void CheckHardLanding(float fallSpeed)
    {
        if (fallSpeed >= MinVelocityToHardLanding * (addFallDefence + 1)) return;
        playerManager.Hit(new()
        {
            OwnerId = playerManager.GetPlayerID(),
            OtherId = -1,
            Damage = -fallSpeed * HardLandingDamageMultiplier,
            DamageType = DamageType.Simple,
            HitPos = Body.GetTransform().Position,
            HitDir = -Vector3.UnitY,
        });
        ThrowToRagdoll();
    }

    private void CheckWater()
    {
        waterInteractionType = waterManager.GetWaterInteractionType(Body.GetTransform().Position);
        movementController.IsInWater = waterManager.IsInWater(Body.GetTransform().Position);
        if (waterInteractionType is WaterInteractionType.Swiming or WaterInteractionType.Underwater) HandOver(swimingPlayerActor);
    }

    private void CountWay()
    {
        var position = Body.GetTransform().Position;
        if (movementController.OnGround && (IsMoving || sprintInput)) walkedWay += Vector3.Distance(position, lastPosition);
        lastPosition = position;
        if (walkedWay < 1) return;
        gameStatisticsManager.SendSimpleEvent(GameStatisticsType.Walking, (int)walkedWay);
        walkedWay %= 1;
    }

    /// <summary>From the chest to what lies under the crosshair.</summary>
    private Vector3 FindAim()
    {
        if (!cameraManager.IsCurrentModeForPlayer()) return Body.GetTransform().Forward;
        var focus = cameraManager.GetCameraFocus(-1);
        float distance = focus.GotObject ? MathF.Max(focus.RayHit.Distance, 6) : 100;
        focusDistance += (distance - focusDistance) * Numbers.Approach(FocusLag, Clock.Delta);
        var ray = cameraManager.GetShootRay();
        return (ray.Origin + ray.Direction * focusDistance - Body.GetTransform().Position - Vector3.UnitY * ShoulderHeight).Unit();
    }

    /// <summary>For the weapon, before something solid.</summary>
    private float FindRoom(Vector3 aim)
    {
        const float reach = DefaultPlayerActorIKController.WeaponReach;
        var hit = World.Physics.Ray(Body.GetTransform().Position + Vector3.UnitY * ShoulderHeight, aim, reach, playerManager.GetWallLayerMask());
        return hit.Found ? hit.Distance : reach;
    }

    private bool IsWeaponHiddenByRunning()
    {
        if (playerWeapon is not { IsHideDuringRunning: true } || IsAiming || IsAimFlagSet) return false;
        bool isBusy = playerWeaponManager.IsShooting()
            || playerWeaponManager.GetEquippedWeaponControl(ShotSlot.Shoot)?.GetAmmo().IsReloading() == true;
        return !isBusy && movementController.OnGround && (sprintInput || movementController.StaminaAnimationState > 0.5f);
    }

    private void SetWeaponDelay(float delay)
    {
        movementController.SetWeaponDelay(delay);
        fightController.SetWeaponDelay(delay);
        playerWeaponManager.SetDelayAimTime(delay);
        ikController.SetDelay(delay);
    }

    private void RefreshStats(StatsRecalculateEventParametrs _ = default)
    {
        isCanSkating = statsManager.GetStatValue(StatTypes.AbilitySkateBoarding) >= MinSkateBoardingSkillValue;
        movementController.SetAdditionalSpeed(statsManager.GetStatValue(StatTypes.RunSpeed));
        movementController.SetAdditionalJumpForce(statsManager.GetStatValue(StatTypes.JumpForce));
        movementController.SetGravityReduce(Math.Clamp(statsManager.GetStatValue(StatTypes.GravityReduce), 0, 1));
        addFallDefence = statsManager.GetStatValue(StatTypes.FallDefence);
    }

    // What the player does and what happens to his weapon.

    private void Listen()
    {
        playerWeaponManager.AddListener<ChangeWeaponEvent>(OnWeaponChange, EventContextType.Scene);
        playerWeaponManager.AddListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        playerWeaponManager.AddListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.AddListener<PlayerAttackEvent>(OnAttack, EventContextType.Scene);
        statsManager.AddListener<StatsRecalculateEvent>(RefreshStats, EventContextType.Scene);
        inputManager.SubscribeToInputEvent(InputType.Interact, OnInteract, false);
        inputManager.SubscribeToInputEvent(InputType.HorizontalMove, OnSideInput, true);
        inputManager.SubscribeToInputEvent(InputType.VerticalMove, OnForwardInput, true);
        inputManager.SubscribeToInputEvent(InputType.Jump, OnJumpInput, false);
        inputManager.SubscribeToInputEvent(InputType.Sprint, OnSprintInput, true);
        inputManager.SubscribeToInputEvent(InputType.Aim, OnAimInput, false);
        inputManager.SubscribeToInputEvent(InputType.Parachute, OnParachuteInput, false);
        inputManager.SubscribeToInputEvent(InputType.SelfieStick, OnSelfieInput, false);
    }

    private void StopListening()
    {
        playerWeaponManager.RemoveListener<ChangeWeaponEvent>(OnWeaponChange, EventContextType.Scene);
        playerWeaponManager.RemoveListener<StartReloadEvent>(OnStartReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<EndReloadEvent>(OnEndReload, EventContextType.Scene);
        playerWeaponManager.RemoveListener<PlayerAttackEvent>(OnAttack, EventContextType.Scene);
        statsManager.RemoveListener<StatsRecalculateEvent>(RefreshStats, EventContextType.Scene);
        inputManager.UnsubscribeFromInputEvent(InputType.Interact, OnInteract);
        inputManager.UnsubscribeFromInputEvent(InputType.HorizontalMove, OnSideInput);
        inputManager.UnsubscribeFromInputEvent(InputType.VerticalMove, OnForwardInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Jump, OnJumpInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Sprint, OnSprintInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Aim, OnAimInput);
        inputManager.UnsubscribeFromInputEvent(InputType.Parachute, OnParachuteInput);
        inputManager.UnsubscribeFromInputEvent(InputType.SelfieStick, OnSelfieInput);
    }

    private void OnSideInput(float value) => keyInput.X = MathF.Abs(value) < LeastInput ? 0 : value;

    private void OnForwardInput(float value) => keyInput.Y = MathF.Abs(value) < LeastInput ? 0 : value;

    private void OnJumpInput(float value) => jumpInput = value == 1;

    private void OnSprintInput(float value) => sprintInput = value == 1;

    private void OnAimInput(float value) => aimInput = value == 1;

    private void OnParachuteInput(float value)
    {
        if (value != 1 || !canUseParachute || movementController.OnGround || AbsentActors.IsAbsent(parachutePlayerActor)) return;
        var velocity = Rigidbody.Velocity;
        var body = Rigidbody;
        HandOver(parachutePlayerActor);
        body.Velocity = velocity;
    }

    /// <summary>Only a press counts; else the release that put the stick away would take it out again.</summary>
    private void OnSelfieInput(float value)
    {
        if (value == 1) HandOver(selfiePlayerActor);
    }

    private void OnWeaponChange(PlayerWeaponEventParameters news)
    {
        if (!news.Equip) return;
        ApplyWeapon(news.Weapon);
        soundManager.Play("Weapon/ChooseGun", Body.GetTransform(), 0);
    }

    private void OnAttack(PlayerWeaponEventParameters news)
    {
        if (IsSkipAim) return;
        Animator.Pull(HumanoidAnimationsContainer.ShootHash);
        ikController.PlayerShoot();
    }

    private void OnStartReload(PlayerWeaponEventParameters news)
    {
        Animator.Pull(HumanoidAnimationsContainer.ReloadHash);
        playerWeaponManager.SetDelayAimTime(aimDelayTime);
        if (!IsCurrentWeaponGrenade) ikController.PlayerRecharge();
    }

    private void OnEndReload(PlayerWeaponEventParameters news) => Animator.Release(HumanoidAnimationsContainer.ReloadHash);

    // The interact key: the nearest vehicle, else the skateboard.

    private void OnInteract(float value)
    {
        if (value < 1 || !movementController.OnGround) return;
        int vehicle = FindVehicle();
        if (vehicle != -1) SelectVehicle(vehicle, false);
        else if (isCanSkating && !waterManager.IsInWater(Body.GetTransform().Position)) HandOver(skateBoardPlayerActor);
    }

    private int FindVehicle()
        => vehicleSearch.Find(Body.GetTransform(), gameConditionManager.IsTutorialActive() ? TutorialVehicleCheckRadius : VehicleCheckRadius);

    /// <summary>Some vehicles are boarded at once; the hero walks to the door of all others.</summary>
    private void SelectVehicle(int id, bool isForceTeleport)
    {
        foreach (var manager in vehicleManagers)
        {
            if (manager is not ISpecialVehicleManager special || special.GetSpecialVehicleStatus(id) is not { } status) continue;
            if (Array.Find(specialVehiclePlayerActors, actor => actor.CanDrive(status)) is not { } driver) break;
            Stop();
            driver.Play(id);
            return;
        }
        if (AbsentActors.IsAbsent(goToCarPlayerActor)) return;
        Stop();
        goToCarPlayerActor.Play(id, isForceTeleport);
    }

    private void RefreshInteractButton()
    {
        var type = InteractButtonType.None;
        if (FindVehicle() != -1) type = InteractButtonType.Car;
        else if (isCanSkating && !IsAiming && movementController.OnGround && IsGroundFlat()) type = InteractButtonType.SkateBoard;
        if (type != InteractButtonType.None) interactUIController.ChangeInteractButtonType(type);
        interactUIController.ToggleInteractButton(type != InteractButtonType.None);
    }

    private bool IsGroundFlat() => Vectors.Angle(movementController.Normal, Vector3.UnitY) <= RotationLimitAngle;
}
