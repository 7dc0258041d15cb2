using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Sounds;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for mechs and balls, which go in the direction of the view.</summary>
[Singleton]
public sealed class RoamingPlayerActor : WheeledActor
{
    /// <summary>Speed downwards from which a mech shakes the ground when it lands, in metres a second.</summary>
    private const float StompSpeed = 4;

    /// <summary>Height of that blow above its feet in metres.</summary>
    private const float StompHeight = 0.4f;

    /// <summary>How much a step of a mech shakes the picture, and how far from its sole and how hard it shakes people.</summary>
    private const float StepPush = 0.5f, StepReach = 3, StepShake = 100;

    /// <summary>Speed below which something holds it up, in metres a second.</summary>
    private const float HeldSpeed = 1;

    /// <summary>Metres across of the paving that a step and a landing crack, and the share of its strongest shake that a landing gives the picture.</summary>
    private const float StepCracks = 2.2f, LandingCracks = 6, LandingShake = 0.9f;

    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private ShotMarks marks = null!;

    private readonly Collider[] shaken = new Collider[16];
    private MechEffects? effects;

    public override string KeySituation => KeySituations.Tank;

    private RoamingVehicleParent Controller => (RoamingVehicleParent)Car.Vehicle;

    public override string Tip => TipType.Strider;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype is VehiclePrototype.Mech or VehiclePrototype.Ball;

    /// <summary>Lets him out. A mech has to stand for it.</summary>
    public override void LeaveVehicle()
    {
        if (IsOnGround() || Vehicle.Info.Prototype != VehiclePrototype.Mech) base.LeaveVehicle();
    }

    protected override void BeginDrive()
    {
        base.BeginDrive();
        Inputs.OnPress(InputType.VehicleJump, VehicleJump);
        CloseOwnBall();
        if (Controller is not MechVehicleParent mech) return;
        effects = new(Effects, Depot.Sounds, Clock, mech);
        mech.Legs.Stepped += Tread;
    }

    protected override void OnTeleported()
    {
        base.OnTeleported();
        CloseOwnBall();
    }

    protected override void EndDrive()
    {
        if (Controller is MechVehicleParent mech) mech.Legs.Stepped -= Tread;
        effects?.End();
        effects = null;
        base.EndDrive();
    }

    protected override void ProcessDrive()
    {
        base.ProcessDrive();
        effects?.Process();
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        Controller.ForwardSpeed = Driver.SpeedLimit / CarDriver.MsecToKmh;
        if (Controller is BallVehicleParent ball) ball.Quickness = Quickness;
    }

    protected override void StepDrive()
    {
        Controller.SetDriverCameraParameters(Camera.GetGameCameraTransform().Matrix);
        var move = ReadStick();
        Controller.SetInput(move);
        bool comesDown = !IsOnGround() && Car.Body.Velocity.Y < -StompSpeed;
        Controller.FixedUpdateProcess(useLowQualityUpdate: false);
        if (!IsOnGround()) return;
        if (comesDown && effects != null) Stomp();
        else if (move != Vector2.Zero && Car.Body.Velocity.Length() < HeldSpeed) KickAside();
    }

    protected override DriverInput ReadInput() => default;

    /// <summary>A robot has folded himself into a whole ball, which nobody must open and close once more.</summary>
    private void CloseOwnBall()
    {
        if (IsHimself && Controller is BallVehicleParent ball) ball.Close();
    }

    /// <summary>Breaks what its foot comes down on, and shakes whoever is near it, so that he stumbles.</summary>
    private void Tread(Vector3 sole)
    {
        Camera.StartCameraEffect(CameraEffectType.Push, StepPush);
        if (!DentBelow(sole)) marks.Crack(sole, StepCracks);
        int last = RuntimeIDUtils.UndefinedID;
        int count = World.Physics.Overlap(Probe.Sphere(sole, StepReach), World.Layers.Mask(MissionLayers.People), shaken);
        foreach (var body in shaken.AsSpan(0, count))
        {
            int id = RuntimeIDUtils.OwnerOf(body);
            if (id == last || id == RuntimeIDUtils.UndefinedID) continue;
            last = id;
            var place = body.Transform.Position;
            var hit = VehicleUtils.PlainHit(id, Player.GetPlayerID(), 0, DamageType.Collision, place, (place - sole).Flat().Unit());
            Depot.Dialer.Dial<IHitReceiverManager>(id).Hit(hit with { EquilibriumDamage = StepShake });
        }
    }

    private bool DentBelow(Vector3 sole)
    {
        int count = World.Physics.Overlap(Probe.Sphere(sole, StepReach / 2), World.Layers.Mask(MissionLayers.Vehicle), shaken);
        foreach (var metal in shaken.AsSpan(0, count))
        {
            if (metal.Body == Vehicle.Body || Depot.Find(RuntimeIDUtils.OwnerOf(metal)) is not { } car || !car.Presenter.Dents.AddTread(sole)) continue;
            Depot.Sounds.Play(VehicleSounds.LightCrash, sole, 0);
            return true;
        }
        return false;
    }

    /// <summary>Kicks away a vehicle that it has pushed against a house, to the side on which most of it is.</summary>
    private void KickAside()
    {
        var obstacle = FeelAhead(Inputs.Move.Y < 0 ? -1 : 1);
        if (!obstacle.Found || obstacle.Collider!.Body is not { } other) return;
        var right = Vehicle.Transform.Right;
        Shove(obstacle, Vector3.Dot(other.Transform.Position - Vehicle.Transform.Position, right) < 0 ? -right : right);
    }

    private void Stomp()
    {
        var place = Vehicle.Transform.Position;
        explosionManager.InitExplosion(Player.GetPlayerID(), ExplosionType.ImpactLanding, place + Vector3.UnitY * StompHeight, HitCondition.None,
            [.. Vehicle.Model.AllColliders, .. Player.GetCurrentPlayerPresenter().GetAllColliders()]);
        marks.Crack(place, LandingCracks);
        Camera.StartCameraEffect(CameraEffectType.Shake, LandingShake);
    }

    private void VehicleJump()
    {
        if (!Vehicle.Info.IsAbleToJump || !IsOnGround() || IsPlayerDead) return;
        Controller.Jump(Vehicle.Info.JumpForce * (IsHimself ? 1 + Stats.GetStatValue(StatTypes.JumpForce) : 1));
        effects?.Jump();
    }
}
