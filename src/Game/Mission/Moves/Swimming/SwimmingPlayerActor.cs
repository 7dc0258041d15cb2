/*
 * Runs the hero while he swims at the surface, and decides in each physics step whether he swims
 * on, climbs, dives or goes back to the default actor. Play builds the controller and the exit
 * finder anew; ProcessFixedUpdate then reads the water at his feet and calls Swim, which moves
 * him, refreshes the HUD and may begin a climb. From then on the steps only call Climb until it is
 * over, and hasClimbed sends him to the default actor. Flying, wall climbing, the rope and boats
 * take over only if TryStop succeeds.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Placed;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Moves.Swimming;

/// <summary>The control mode for swimming at the surface. It ends by diving, at a ledge, on a shallow shore or in a boat.</summary>
[Singleton]
public sealed class SwimmingPlayerActor : SwimActor, ISwimmingPlayerActor, IAvailableToFlyActor, IAvailableToClimbActor, IAvailableToRopeShootActor
{
    private const float AdditionalUpHeightOnStartFly = 0.2f, BoatRadius = 3;

    /// <summary>Metres a second downward from which he comes in with a splash.</summary>
    private const float SplashSpeed = 2.5f;

    /// <summary>Metres a second that the water leaves to whoever strikes it: he goes under by the length of his body, and not to the ground.</summary>
    private const float MostSpeed = 10;

    /// <summary>Strength from which a stroke throws up water, metres ahead of his feet at which it does, and how that sounds.</summary>
    private const float LeastSpray = 0.5f, SprayAhead = 0.9f, SprayVolume = 0.35f, SprayPitch = 1.35f;

    /// <summary>Metres from his middle to a wall that he means to climb.</summary>
    private const float WallReach = 1.5f;

    private const float LowestPitch = 0.9f, HighestPitch = 1.1f;

    /// <summary>
    /// One object serves all strokes, so its place has to be set anew before each emission.
    /// </summary>
    private readonly SimplePointVFXParameters spray = new(VisualEffectType.Stroke);

    [Inject] private IUnderwaterSwimmingPlayerActor underwaterActor = null!;
    [Inject] private IFlyPlayerActor flyActor = null!;
    [Inject] private IRopeFlyActor ropeFlyActor = null!;
    [Inject] private IWallClimbPlayerActor wallClimbActor = null!;
    [Inject] private ISpecialVehicleManager specialVehicleManager = null!;
    [Inject] private IGoToCarPlayerActor goToCarPlayerActor = null!;
    [Inject] private IDefaultUIController defaultUIController = null!;
    [Inject] private IWaysUp waysUp = null!;
    [Inject] private ICommonGameView commonGameView = null!;

    private SwimmingController swimmingController = null!;
    private WaterExitPointFinder waterExitPointFinder = null!;
    private VehicleSearch vehicleSearch = null!;
    private Splash splash = null!;
    private WayOutMark wayOutMark = null!;
    /// <summary>
    /// Keeps its last value during a climb, as ProcessFixedUpdate returns before it reads the water
    /// then.
    /// </summary>
    private bool onWaterSurface;
    /// <summary>
    /// Set by Swim as a climb begins and read once IsJumping has ended: it makes him leave the
    /// water mode whatever the water at his feet says.
    /// </summary>
    private bool hasClimbed;

    public override void PostResolved()
    {
        base.PostResolved();
        vehicleSearch = Context.InjectDependenciesTo(new VehicleSearch(World.Layers.Mask(MissionLayers.Sources)));
        splash = new(Effects, Sounds);
        // The mark has injected fields of its own, so it must pass through the context before its
        // first Show.
        wayOutMark = Context.InjectDependenciesTo(new WayOutMark());
    }

    public override void Play()
    {
        BeginSwimming(ThirdPersonConfigType.Swimming, RightControlPanelType.Swimming);
        // Has to come before the Dive button is bound below, since that binding keeps the Duck of
        // this very instance.
        swimmingController = new(Rigidbody, Animator, Ground, Player.GetModelHeight());
        waterExitPointFinder = new(Hero.Transform, Ground, waysUp.Ladders);
        (onWaterSurface, hasClimbed) = (false, false);
        Inputs.FollowButton(InputType.Dive);
        Inputs.OnPress(InputType.Dive, swimmingController.Duck);
        Inputs.FollowButton(InputType.Jump);
        Inputs.OnPress(InputType.Interact, Board);
        Panel.ToggleCrosshair(true);
        // Must precede the clamp below: a fall at 25 metres a second is judged at 25 here, and
        // only then cut to 10.
        if (Rigidbody.Velocity.Y < -SplashSpeed && Water.IsInWater(Feet, out float surface)) splash.Show(Feet, surface, Splash.IsHard(Rigidbody.Velocity));
        Rigidbody.Velocity = Rigidbody.Velocity.ClampLength(MostSpeed);
    }

    public override void ProcessFixedUpdate()
    {
        if (swimmingController.IsJumping)
        {
            swimmingController.Climb();
            return;
        }
        var water = Water.GetWaterInteractionType(Feet, out float surface);
        onWaterSurface = water is WaterInteractionType.Walking or WaterInteractionType.Swimming;
        // In the shallows he stands up once his feet are less than the out offset below the
        // surface: with an offset of 1 and the surface at 0, feet at -0.9 end the swim and feet at
        // -1.1 do not. Without water and without a climb he keeps his vertical speed and falls on.
        if (hasClimbed || water == WaterInteractionType.None || (water == WaterInteractionType.Walking && Feet.Y > surface - Water.GetOutOffset()))
        {
            // His last stroke would else throw him into the air.
            if (water != WaterInteractionType.None || hasClimbed) Rigidbody.Velocity = Rigidbody.Velocity.Flat();
            SetupDefaultActor();
        }
        else if (water == WaterInteractionType.Underwater) HandOver(underwaterActor);
        else Swim(surface, canClimb: water == WaterInteractionType.Swimming);
    }

    public override void PlayerStepOnJumper(Vector3 force) => Rigidbody.Push(force, ForceMode.VelocityChange);

    /// <summary>
    /// The second test is needed because onWaterSurface may still be true from before the climb.
    /// </summary>
    public bool IsCanStartFly() => onWaterSurface && !swimmingController.IsJumping;

    public void StartFly()
    {
        if (!TryStop()) return;
        // Comes after TryStop, so that a refused start leaves him where he is.
        Hero.Transform.Position += Vector3.UnitY * AdditionalUpHeightOnStartFly;
        flyActor.Play();
    }

    public bool IsCanStartClimb() => true;

    public void StartClimb(WallClimbAbilityParameters parameters)
    {
        if (TryStop()) wallClimbActor.Play(parameters);
    }

    public bool IsCanStartRopeShoot() => onWaterSurface;

    public void OnRopeShootStart()
    {
        if (TryStop()) ropeFlyActor.Play(isOnGround: false, isInWater: true);
    }

    protected override void ShowStroke(float strength)
    {
        // The pitch follows the animated speed only from 0.45 to 0.55, which give 0.9 and 1.1;
        // beyond that it stays at the bound.
        float pitch = Math.Clamp(2 * Animator.GetNumber(PlayerAnimationsContainer.SpeedHash), LowestPitch, HighestPitch);
        Sounds.SetPitch(Sounds.Play(SoundType.Swim, Hero.Transform, 0), pitch);
        if (strength < LeastSpray || !Water.IsInWater(Feet, out float surface)) return;
        spray.Set((Feet + Hero.Transform.Forward * SprayAhead).WithY(surface));
        Effects.EmitEffect(spray);
        Sounds.SetParams(Sounds.Play(SoundType.Splash, Hero.Transform, 0), SprayVolume, SprayPitch);
    }

    /// <summary>
    /// Swim sets these controls anew in each step and no longer runs after this, so whatever it
    /// showed last would otherwise stay on the screen.
    /// </summary>
    protected override void Stop()
    {
        Panel.ToggleJumpInWaterButton(false);
        defaultUIController.PointInteractButtonAt(null);
        defaultUIController.ToggleInteractButton(false);
        wayOutMark.Hide();
        base.Stop();
    }

    private void Swim(float surface, bool canClimb)
    {
        // Holding the button gives -1, which makes the controller sink him until the water counts
        // as Underwater and ProcessFixedUpdate hands him over. A mere tap acts through Duck
        // instead, for a limited time.
        swimmingController.MoveProcess(TakeWish(Inputs.IsHeld(InputType.Dive) ? -1 : 0), surface);
        // Stirs the water where he will be in 0.3 seconds: at 2 metres a second that is 0.6 metres
        // ahead.
        splash.Stir(Feet + Rigidbody.Velocity * 0.3f, surface, isSwimming: Rigidbody.Velocity.Flat().Length() > 1);
        wayOutMark.Show(Feet);

        // Must run before Found is read below, since it makes the search anew.
        bool hasBoat = FindBoat() != null;
        if (hasBoat) defaultUIController.ChangeInteractButtonType(InteractButtonType.Car);
        defaultUIController.PointInteractButtonAt(hasBoat ? vehicleSearch.Found : null);
        defaultUIController.ToggleInteractButton(hasBoat);

        // The search stands first so that exit is assigned in any case; with canClimb in front the
        // compiler would reject its use further down.
        bool possibleJump = waterExitPointFinder.CheckExitOverWater(surface, out var exit) && canClimb;
        // The button counts as long as it is held, so whoever keeps it down on his way to a ledge
        // climbs in the first step that finds one.
        hasClimbed = possibleJump && Inputs.IsHeld(InputType.Jump);
        Panel.ToggleJumpInWaterButton(possibleJump && !hasClimbed);
        if (!hasClimbed)
        {
            if (Inputs.IsHeld(InputType.Jump) && wayOutMark.IsShown && IsAtWall(surface)) commonGameView.ActivateTip(TipType.WayOut);
            return;
        }
        // The climb carries him along a set path close over the edge, where his colliders would
        // meet the ledge.
        foreach (var collider in Hero.GetAllColliders()) collider.IsEnabled = false;
        swimmingController.Jump(exit);
        Sounds.Play(SoundType.Swim, Hero.Transform, 0);
    }

    /// <summary>
    /// The line starts at the height of the surface, as his feet hang well below it.
    /// </summary>
    private bool IsAtWall(float surface) => World.Physics.Ray(Feet.WithY(surface), Hero.Transform.Forward, WallReach, Ground).Found;

    /// <summary>
    /// Gives null unless the nearby vehicle is a special one of the ship prototype; the id is
    /// checked first, so the status is only asked for a known vehicle.
    /// </summary>
    private VehicleStatus? FindBoat()
    {
        int id = vehicleSearch.Find(Hero.Transform, BoatRadius);
        return id != RuntimeIDUtils.UndefinedID && specialVehicleManager.IsContainsParentId(id)
            && specialVehicleManager.GetSpecialVehicleStatus(id) is { Info.Prototype: VehiclePrototype.Ship } boat ? boat : null;
    }

    private void Board()
    {
        // The boat is looked for again at the press, and before TryStop, so that a press with no
        // boat near does not end the swim.
        if (FindBoat() is { } boat && TryStop()) goToCarPlayerActor.Play(boat.VehicleID, isForceTeleport: true);
    }
}
