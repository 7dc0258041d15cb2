using System.Numerics;
using Halyard.Engine.Animation;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Engine.Picture;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Animation;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Equipment;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Actor.KnockedDown;
using Halyard.Game.Mission.Actor.OnFoot;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Messages;
using Halyard.Game.Mission.Things.Props;

namespace Halyard.Game.Mission.Moves.Skating;

/// <summary>The control mode for the skateboard, from which he can shoot. He steps off, falls off, or rolls into water.</summary>
[Singleton]
public sealed class SkateBoardPlayerActor : MoveActor, ISkateboardPlayerActor
{
    private const float MinVelocityToHardLanding = -15, DamageCoefficient = 2, VehicleCheckRadius = 3;
    private const int TurnAngleLimit = 75;

    /// <summary>Metres a second at which the wheels are loudest.</summary>
    private const float LoudestRoll = 12;

    /// <summary>Seconds after a shot for which he keeps the gun in his hands also in a jump.</summary>
    private const double TrickRest = 1;

    /// <summary>Height in metres from which the ground is felt for below the foot that brakes.</summary>
    private const float SoleHeight = 0.2f;

    /// <summary>Greatest height in metres of what flies out of his way, and the metres a second up with which it does.</summary>
    private const float HipHeight = 1.1f, KickUp = 2;

    /// <summary>Downward speed in metres a second from which on a landing is felt, and that of the hardest one.</summary>
    private const float LeastThud = 3, HardestThud = 10;

    /// <summary>Strength with which the view takes up the hardest landing.</summary>
    private const float ThudPush = 3;

    /// <summary>Cosine of the angle between flight and board up to which he lands cleanly, and the seconds for which the same trick needs no word again.</summary>
    private const float CleanLanding = 0.7f;
    private const double PraisePause = 12;

    /// <summary>What sounds at a clean landing.</summary>
    private const string PraiseSound = "MiniGames/TreadmillBeat";

    /// <summary>Its pitches, a fifth apart.</summary>
    private static readonly float[] PraisePitches = [1, 1.5f];

    private readonly SimpleDirectedVFXParameters dust = new(VisualEffectType.DustSmall);

    [Inject] private IVFXManager vfxManager = null!;
    [Inject] private ICommonGameUIController commonGameUIController = null!;
    [Inject] private ISlotsManager slotsManager = null!;
    [Inject] private ISkateboardView skateBoardView = null!;
    [Inject] private ISkateboardUIController skateBoardUiController = null!;

    private SkateBoardMovementController movementController = null!;
    private CarriedWeapon weapon = null!;
    private VehicleSearch vehicleSearch = null!;
    private BoardView? board;
    private Scrape footBrake = null!;
    private (string Trick, double Time) praised = ("", double.NegativeInfinity);
    private int lastVehicleID;
    private int rollSoundID;
    private double shotAt = double.NegativeInfinity;
    private bool inAirFromJumper;
    private bool isUnEquipping;

    protected override string AnimatorController => CarriedMachine;

    public override void PostResolved()
    {
        base.PostResolved();
        weapon = Context.InjectDependenciesTo(new CarriedWeapon { TurnAngleLimit = TurnAngleLimit, IsAlwaysRaised = true, Shot = () => shotAt = Clock.Now });
        footBrake = new(vfxManager, Sounds);
        vehicleSearch = Context.InjectDependenciesTo(new VehicleSearch(World.Layers.Mask(MissionLayers.Sources)));
    }

    public override void Play()
    {
        TakeBody();
        Animator.Restart();
        Animator.Play("Mount");
        float runUp = MathF.Max(0, Vector3.Dot(Rigidbody.Velocity, Hero.Transform.Forward));
        movementController = new(Rigidbody, (CapsuleCollider)Hero.GetMainCollider(), Animator, Ground, Stats.GetStatValue(StatTypes.AbilitySkateBoarding), runUp);
        (lastVehicleID, inAirFromJumper, isUnEquipping) = (RuntimeIDUtils.UndefinedID, false, false);
        weapon.Start(Hero);
        Follow(CameraBehaviourNames.SkateboardCameraName, "");
        skateBoardView.Open();
        Inputs.FollowMove();
        Inputs.FollowButton(InputType.Jump);
        Inputs.OnPress(InputType.Interact, InteractInput);
        rollSoundID = Sounds.Play(SoundType.SkateboardRoll, Hero.Transform, 0);
        Sounds.SetVolume(rollSoundID, 0);
        OnRedressFinished();
    }

    public override void ProcessUpdate()
    {
        weapon.Process(IsCanShoot(), isPutAway: (!IsOnGround() || BoardView.IsTrick(Animator)) && Clock.Now > shotAt + TrickRest);
        skateBoardView.CrossHairToggle(weapon.HasRangeWeapon);
        skateBoardView.MainShootButtonToggle(weapon.HasRangeWeapon);
        float speed = Rigidbody.Velocity.Length(), share = IsOnGround() ? MathF.Min(1, speed / LoudestRoll) : 0;
        commonGameUIController.RefreshAirEffect(speed);
        Sounds.SetParams(rollSoundID, 0.6f * MathF.Sqrt(share), 0.7f + 0.6f * share);
    }

    public override void ProcessFixedUpdate()
    {
        if (!isUnEquipping && movementController.CanMove()) Ride();
        else if (Animator.State().TagHash == PlayerAnimationsContainer.StopHash) EndDismount();
        else ProcessUnEquipSkate();
    }

    public override void ProcessLateUpdate()
    {
        base.ProcessLateUpdate();
        board?.Show(Hero.Transform, Animator, movementController.Turn.Angle, isUnEquipping);
    }

    public override void ProcessPlayerAnimatorIK(int layerIndex)
    {
        if (layerIndex != 0) return;
        if (movementController.Turn.Angle is not 0 and var turned) TurnPose(turned);
        weapon.Pose();
    }

    public override bool IsOnGround() => movementController.IsOnGround;

    public override bool IsCanShoot() => weapon.HasRangeWeapon && !isUnEquipping && Animator.State().TagHash != PlayerAnimationsContainer.StartHash;

    public override void ApplyWeapon(IWeapon? weapon) => this.weapon.Apply(weapon);

    /// <summary>Walls and cars throw him off. He brushes past people, or bowls them over, and small things fly aside.</summary>
    public override void OnPlayerCollisionEnter(int ownerID, int otherID, in Contact collision)
    {
        var (layer, layers) = (collision.Other.Object.Layer, World.Layers);
        if (KickAside(collision)) movementController.MeetPerson(isFelled: true);
        else if (!MissionLayers.Living(layers).Has(layer)) FallIfKnocked(otherID, collision);
        else movementController.MeetPerson(layer == layers[MissionLayers.Ragdoll]
            || ModelUtils.IsEnoughForceForRagdoll(collision, Hero.Transform.Forward, ModelUtils.HeroForceCheck, out _));
    }

    public override void PlayerStepOnJumper(Vector3 force)
    {
        movementController.ApplyAdditionalJump(force);
        inAirFromJumper = true;
    }

    /// <summary>Changes to the board that he wears now, and ends the ride without one.</summary>
    public override void OnRedressFinished()
    {
        if (IsStopped()) return;
        var worn = slotsManager.GetClothInSlot(ClothesSlot.SkateBoardChest) is SkateBoardInfo
            ? Hero.GetPlaceholder(ClothesSlot.SkateBoardChest)?.FindBelow<ModelRenderer>() : null;
        if (worn == null) SetupDefaultActor();
        else if (worn != board?.Board) board = new(worn);
    }

    protected override void Stop()
    {
        board?.PutBack();
        board = null;
        weapon.Stop();
        movementController.DeInit();
        Sounds.Stop(rollSoundID);
        footBrake.End();
        skateBoardUiController.ToggleInteractButton(false);
        base.Stop();
    }

    private void Ride()
    {
        bool wasOnGround = IsOnGround();
        var flight = Rigidbody.Velocity;
        movementController.MoveProcess(new(Inputs.Move.Y, Inputs.Move.X, Camera.GetLookDirection(), Inputs.IsHeld(InputType.Jump), inAirFromJumper));
        lastVehicleID = vehicleSearch.Find(Hero.Transform, VehicleCheckRadius);
        skateBoardUiController.ChangeInteractButtonType(lastVehicleID == RuntimeIDUtils.UndefinedID ? InteractButtonType.SkateBoard : InteractButtonType.Car);
        skateBoardUiController.ToggleInteractButton(true);

        if (wasOnGround != IsOnGround()) Sounds.Play(SoundType.SkateboardClack, Hero.Transform, 0);
        if (movementController.IsBraking) footBrake.Feel(Rigidbody, Player.GetGroundedLayerMask(), SoleHeight);
        else footBrake.End();
        if (!wasOnGround && IsOnGround()) OnLanding(flight);
        if (Water.IsInWater(Feet)) SetupDefaultActor();
    }

    /// <summary>
    /// Sends a thing of the street flying if it is low and comes loose at this speed, so that it neither stops nor throws him. Its roots are no help to it.
    /// </summary>
    private bool KickAside(in Contact collision)
    {
        var velocity = collision.Velocity.Flat();
        float mass = Rigidbody.Mass;
        if (collision.Other.Object.Find<PDOPresenter>() is not { Prop.Info: var info } thing || info.Size.Y > HipHeight
            || mass * velocity.Length() < info.StayImpulse) return false;
        thing.Prop.MakeDynamic(PDOInteractionTypes.Collision);
        thing.Body.Velocity = velocity * (2 * mass / (mass + thing.Body.Mass)) + Vector3.UnitY * KickUp;
        thing.LetPass(Rigidbody);
        return true;
    }

    private void OnLanding(Vector3 flight)
    {
        float yVelocity = flight.Y;
        bool hurts = !inAirFromJumper && yVelocity < MinVelocityToHardLanding * (1 + Stats.GetStatValue(StatTypes.FallDefence));
        inAirFromJumper = false;
        if (!hurts)
        {
            Thud(-yVelocity);
            if (movementController.Trick is { } trick && Vector3.Dot(flight.Flat().Unit(), Hero.Transform.Forward) > CleanLanding) Praise(trick);
            movementController.Trick = null;
            return;
        }
        PlayerActorUtils.Hurt(Player, -yVelocity * DamageCoefficient, DamageType.Simple, Feet, -Vector3.UnitY);
        ThrowToRagdoll();
    }

    private void Thud(float speed)
    {
        if (speed < LeastThud) return;
        dust.Set(Feet, Vector3.UnitY);
        vfxManager.EmitEffect(dust);
        Sounds.Play(SoundType.Land, Hero.Transform, 0);
        Camera.StartCameraEffect(CameraEffectType.Push, ThudPush * MathF.Min(1, speed / HardestThud));
    }

    private void Praise(string trick)
    {
        foreach (float pitch in PraisePitches) Sounds.SetPitch(Sounds.Play(PraiseSound, 0), pitch);
        if (trick == praised.Trick && Clock.Now < praised.Time + PraisePause) return;
        praised = (trick, Clock.Now);
        commonGameUIController.CreateInGameLocalisationMessage(trick, MessageType.Undefined, "skateboard");
    }

    /// <summary>Turns the shown body about the vertical.</summary>
    private void TurnPose(float degrees)
    {
        if (Animator.Skeleton is not { } shown || shown.Find(HumanBone.Hips) is not (>= 0 and var hips)) return;
        var turn = Rotations.Yaw(degrees);
        shown.SetPlace(hips, Vector3.Transform(shown.Places[hips], turn));
        shown.SetTurn(hips, turn * shown.Turns[hips]);
    }

    private void InteractInput()
    {
        if (IsOnGround()) ProcessUnEquipSkate();
    }

    private void ProcessUnEquipSkate()
    {
        (Rigidbody.UsesGravity, Rigidbody.Velocity) = (false, Vector3.Zero);
        if (isUnEquipping) return;
        isUnEquipping = true;
        ModelUtils.MoveUnderPose(Animator, Feet, Rotations.Yaw(Hero.Transform.Euler.Y));
        Animator.Pull(PlayerAnimationsContainer.UnEquipHash);
    }

    private void EndDismount()
    {
        SetupDefaultActor();
        if (lastVehicleID != RuntimeIDUtils.UndefinedID && vehicleSearch.Find(Hero.Transform, VehicleCheckRadius) == lastVehicleID) OnFoot.GetIn(lastVehicleID);
    }
}
