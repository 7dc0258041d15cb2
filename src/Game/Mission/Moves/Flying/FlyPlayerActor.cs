using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.NPC.Movement;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Mission.Moves.Flying;

/// <summary>
/// The control mode for flying in the direction of the view: with the jetpack, in the suit, or by himself. Only the jetpack can't sprint.
/// </summary>
[Singleton]
public sealed class FlyPlayerActor : MoveActor, IFlyPlayerActor, IAvailableToRopeShootActor
{
    /// <summary>Largest angle in degrees between his course and a wall for a contact that only grazes him.</summary>
    private const float AngleCollisionThreshold = 40;

    private const float AngleRotateThreshold = 20, IKWeightSmoothTime = 0.25f;

    /// <summary>Limits of the lift-off: seconds, metres a second, and height above ground or water, which clears crates and heads.</summary>
    private const float LiftOffTime = 0.9f, LiftOffSpeed = 4, LiftOffHeight = 2.6f;

    /// <summary>Height of his middle above the ground at which a descent ends on foot.</summary>
    private const float LandingHeight = 1.5f;

    /// <summary>Steepest downward view, as the Y of its direction, with which a flight along the street keeps its height.</summary>
    private const float LevelLook = -0.35f;

    /// <summary>The same in a sprint, which skims over roofs and streets that it only brushes.</summary>
    private const float SkimmingLook = -0.65f;

    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ISwimmingPlayerActor swimmingActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;

    private FlyPlayerMovementController movementController = null!;
    private CapsulePhysicsHelper guard = null!;
    private CarriedWeapon weapon = null!;
    private FlightGear gear = null!;
    private HumanoidInVehicleIKController holds = null!;
    private CollisionMode oldCollisionDetectionMode;
    private bool sprintInput;
    private float liftOff;

    public FlyParameters FlyParameters { get; init; } = new(NormalSpeed: 26, SprintSpeed: 40, FlyAcceleration: 3);

    public override string Tip => TipType.Fly;

    protected override string AnimatorController => CarriedMachine;

    private bool IsAim => weapon.NeedAim && (Inputs.IsHeld(InputType.Aim) || weapon.IsFiring);

    /// <summary>Whether his hands are free: while they aim, reload or throw, their layer of the animation shows a clip.</summary>
    private bool AreHandsFree => Animator.State(1).Name == "Free";

    private SteelSuitClothInfo? Suit => Stats.GetStatValue(StatTypes.Fly) > 0 ? slotsManager.GetClothInSlot(ClothesSlot.Suit) as SteelSuitClothInfo : null;

    /// <summary>Whether something carries him: a jetpack, the suit's jets, or a form that needs neither.</summary>
    private bool IsCarried => UseJetpack() || Stats.GetStatValue(StatTypes.Fly) > 0 || Player.GetArchetype().OverrideAbilities;

    public override void PostResolved()
    {
        base.PostResolved();
        movementController = new(FlyParameters, Player, Sounds);
        guard = new(Player.GetWallLayerMask(), checkDelay: 0.2f, capsuleScale: 1.5f);
        gear = new(Effects, Sounds);
        weapon = Context.InjectDependenciesTo(new CarriedWeapon
        {
            TurnAngleLimit = 90,
            // A jetpack is held by its handles; whoever flies without one has both hands for a rifle.
            Allows = held => held.CanShootOnAir || !UseJetpack(),
            Shot = () => sprintInput = false,
        });
    }

    /// <summary>Whether the jetpack carries him. The suit does, if he wears both.</summary>
    public bool UseJetpack() => Stats.GetStatValue(StatTypes.AbilityJetpack) != 0 && Suit == null;

    public override void Play()
    {
        TakeBody();
        Animator.Restart();
        Animator.Play("Fly");
        (oldCollisionDetectionMode, Rigidbody.CollisionMode) = (Rigidbody.CollisionMode, CollisionMode.Continuous);
        movementController.Init(Rigidbody, Animator);
        var hips = Hero.GetModelHelper().HipsOrientedCollider;
        UseCollider(hips);
        if (hips != null) guard.Init(Rigidbody, hips);
        (sprintInput, liftOff) = (false, LiftOffTime);
        weapon.Start(Hero);
        if (!LightGear())
        {
            SetupDefaultActor();
            return;
        }

        Follow(CameraBehaviourNames.ThirdPersonCameraName, ThirdPersonConfigType.Fly);
        ShowControls(RightControlPanelType.Fly);
        Panel.ToggleCrosshair(true);
        Panel.ToggleSprintButton(!UseJetpack());
        Inputs.FollowMove();
        foreach (var button in (InputType[])[InputType.Aim, InputType.Jump, InputType.Dive]) Inputs.FollowButton(button);
        Inputs.OnChange(InputType.Sprint, value => sprintInput = value > 0, withLastValue: true);
    }

    public override void ProcessUpdate()
    {
        float speed = Rigidbody.Velocity.Length();
        commonGameUIController.RefreshAirEffect(speed);
        gear.SetThrottle(MathF.Min(1, speed / FlyParameters.SprintSpeed));
        Camera.SetConfig(IsAim ? ThirdPersonConfigType.AirAim : ThirdPersonConfigType.Fly);
        weapon.Process(IsAim);
        gear.LightHands(AreHandsFree);
    }

    public override void ProcessFixedUpdate()
    {
        var look = Camera.GetLookDirection();
        bool sprints = sprintInput && !UseJetpack() && !IsAim, sinks = Inputs.IsHeld(InputType.Dive);
        movementController.WeaponDelayTime = weapon.AimDelayTime;
        movementController.MoveProcess(new()
        {
            ForwardInput = Inputs.Move.Y,
            SideInput = Inputs.Move.X,
            SprintInput = sprints,
            LookDirection = look,
            NeedRotate = sprints || Inputs.Move != Vector2.Zero || (IsAim && Vectors.Angle(look.Flat(), Hero.Transform.Forward.Flat()) > AngleRotateThreshold),
            UpInput = (Inputs.IsHeld(InputType.Jump) ? 1 : 0) - (sinks ? 1 : 0),
            AimInput = IsAim,
        }, Stats.GetStatValue(StatTypes.FlySpeed), Stats.GetStatValue(StatTypes.FlyMobility));
        guard.CheckAndFixPenetration();

        if (!IsCarried) SetupDefaultActor();
        else if (liftOff > 0) LiftOff();
        else if (IsInDeepWater) Quench();
        else if (sinks || (Inputs.Move.Y > 0 && look.Unit().Y <= (sprints ? SkimmingLook : LevelLook))) Land();
        else if (Inputs.Move != Vector2.Zero && IsLow()) Rise();
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex != 0) return;
        holds.SetIKControl(AreHandsFree, AreHandsFree ? IKWeightSmoothTime : 0);
        weapon.Pose();
        if (AreHandsFree) holds.ProcessPlayerAnimatorIK();
    }

    public override Vector3 GetNPCTargetOffset() => Hero.Transform.Up;

    public override bool IsCanShoot() => weapon.HasRangeWeapon;

    public override void ApplyWeapon(IWeapon? weapon) => this.weapon.Apply(weapon);

    /// <summary>Restarts the effects, since other clothes are other objects. A body that is dressed for the start of a flight has none yet.</summary>
    public override void OnRedressFinished()
    {
        if (movementController.IsActive && !LightGear()) SetupDefaultActor();
    }

    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        if (MathF.Abs(Vectors.Angle(collision.Normal, collision.RelativeVelocity) - 90) <= AngleCollisionThreshold || !HurtIfHard(otherID, collision)) return;
        Sounds.Play(SoundType.BodyToBody, collision.Point, 0);
        ThrowToRagdoll();
    }

    public bool IsCanStartRopeShoot() => true;

    public void OnRopeShootStart()
    {
        if (TryStop()) ropeFlyActor.Play(isOnGround: false, isInWater: false);
    }

    protected override void Stop()
    {
        weapon.Stop();
        gear.PutOut();
        guard.Deinit();
        movementController.DeInit();
        (Rigidbody.CollisionMode, Rigidbody.Velocity, Animator.MovesBody) = (oldCollisionDetectionMode, Vector3.Zero, false);
        base.Stop();
    }

    /// <summary>False where his jetpack is not on his back.</summary>
    private bool LightGear()
    {
        bool canFly = true;
        gear.PutOut();
        if (Suit is { } suit) gear.LightSuit(Hero, suit);
        else if (UseJetpack())
            canFly = slotsManager.GetSupportItemInSlot(SupportItemSlot.BackPack) is JetpackSupportInfo jetpack && gear.LightJetpack(Hero, jetpack);
        holds = new(Hero, gear.FollowTargets);
        return canFly;
    }

    /// <summary>Rises at the start. Else he would scrape along the street, and a flight out of the water would end where it began.</summary>
    private void LiftOff()
    {
        bool isLow = IsLow();
        liftOff = isLow ? liftOff - Clock.Delta : 0;
        if (isLow) Rise();
    }

    private void Rise() => Rigidbody.Velocity = Rigidbody.Velocity.WithY(MathF.Max(Rigidbody.Velocity.Y, LiftOffSpeed));

    /// <summary>Sets him on his feet once a descent has reached the ground. At the speed of a fall that hurts he strikes it instead.</summary>
    private void Land()
    {
        if (Rigidbody.Velocity.Y < Traits.MinVelocityToHardLanding) return;
        var middle = Feet + Hero.Transform.Up * (Player.GetModelHeight() / 2);
        if (World.Physics.IsBlocked(middle, middle - Vector3.UnitY * LandingHeight, Ground)) SetupDefaultActor();
    }

    private bool IsLow()
    {
        var below = Feet - Vector3.UnitY * LiftOffHeight;
        return Water.IsInWater(below) || World.Physics.IsBlocked(Feet + Vector3.UnitY, below, Ground);
    }

    private void Quench()
    {
        if (gear.FollowTargets != null)
        {
            Effects.PlayEffect(new ParentedVFXParameters(VisualEffectType.WaterSteam, Hero.GetBoneTransform(HumanBone.Hips)));
            Sounds.Play(SoundType.JetpackSteam, Feet, 0);
        }
        HandOverAtSpeed(swimmingActor);
    }
}
