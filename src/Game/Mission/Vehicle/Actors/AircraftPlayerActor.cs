using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for planes.</summary>
[Singleton]
public sealed class AircraftPlayerActor : WheeledActor
{
    /// <summary>Height from which on he does not come down on his wheels, in metres.</summary>
    private const float LeastHeight = 6;

    /// <summary>What the softest landing shakes the picture, the speed downwards of one that shakes it most, in metres a second, and half its track in metres.</summary>
    private const float LandingShake = 0.25f, HardLanding = 7, HalfTrack = 1.2f;

    /// <summary>
    /// Speeds in metres a second from which a crash throws it about, and with which it does most; how fast it then turns, in radians a second, and is thrown up;
    /// and the height in metres above what it struck at which its weight goes on.
    /// </summary>
    private const float LeastTumble = 12, FullTumble = 35, TumbleSpin = 6, TumbleLift = 7, WeightAbove = 1.2f;

    /// <summary>Its speed in metres a second from which on it does not survive such a crash.</summary>
    private const float BreakingSpeed = 60;

    /// <summary>Seconds for which the tyres squeal as they touch the runway.</summary>
    private const double ChirpSeconds = 0.35;

    /// <summary>Shares of its speed that count as a crash when it hits the sea, and that are left to it then.</summary>
    private const float SeaHardness = 0.55f, SpeedAfterDitching = 0.3f;

    private readonly SimplePointVFXParameters smoke = new(VisualEffectType.TouchDown);
    private int chirp = -1;
    private double chirpsUntil;

    [Inject] private IAirView airView = null!;
    [Inject] private INotification notification = null!;

    public override string KeySituation => KeySituations.Plane;

    protected override IVehicleView View => airView;

    protected override bool IsDelicate => true;

    private AircraftVehicleParent Plane => (AircraftVehicleParent)Car.Vehicle;

    public override string Tip => TipType.Plane;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Aircraft;

    /// <summary>In the air it would fall.</summary>
    public override bool IsRolling => false;

    protected override void BeginDrive()
    {
        base.BeginDrive();
        Inputs.FollowAxis(InputType.VerticalHelicopter);
        if (IsHimself) KeepSpeed();
    }

    protected override void EndDrive()
    {
        base.EndDrive();
        notification.RemoveNotification(SituationType.TakeOff);
        EndChirp();
    }

    /// <summary>Tells the key that lifts it off as soon as it does.</summary>
    protected override void ProcessDrive()
    {
        base.ProcessDrive();
        if (chirp >= 0 && Clock.Now > chirpsUntil) EndChirp();
        airView.ShowEngine(!VehicleMotorInWater);
        airView.ShowHeight(Altimeter.Read(Vehicle.Body, Vehicle.Info.VehicleDimensions));
        if (Plane.CanTakeOff) notification.CreateNotification(SituationType.TakeOff, "PlaneTakesOff", [], 0);
        else notification.RemoveNotification(SituationType.TakeOff);
    }

    /// <summary>Keeps its speed in its new shape: whatever way he went, as a plane he goes ahead, and high above the ground he flies.</summary>
    private void KeepSpeed()
    {
        var body = Vehicle.Body;
        body.Velocity = body.Transform.Forward * body.Velocity.Length();
        var ground = new QueryFilter(Player.GetGroundedLayerMask(), Except: Vehicle.Presenter.Object);
        if (!World.Physics.Ray(body.Transform.Position + Vector3.UnitY, -Vector3.UnitY, LeastHeight, ground).Found)
            Plane.TakeToTheAir();
    }

    protected override void OnTeleported()
    {
        base.OnTeleported();
        KeepSpeed();
    }

    protected override void OpenPanel()
    {
        airView.Open();
        airView.SetVehicleControlPanel(Vehicle.Info);
    }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        // No skill makes it faster than its record.
        Plane.ForwardSpeed = Math.Min(Driver.SpeedLimit, Vehicle.Info.MaxSpeedLimit) / CarDriver.MsecToKmh;
        Plane.AccelAdditional = Math.Clamp(AccelerationStat, 0, 1);
        Plane.TurnAdditional = IsHimself ? Stats.GetStatValue(StatTypes.AirplaneMobility) : 0;
    }

    protected override void StepDrive()
    {
        float throttle = MayAccelerate ? Inputs.Axis(InputType.VerticalHelicopter) : 0;
        Plane.SetInput(IsPlayerDead ? default : new(Inputs.Move.X, throttle, Inputs.Move.Y));
        var (wasFlying, fall) = (Plane.IsFlying, -Vehicle.Body.Velocity.Y);
        Plane.FixedUpdateProcess(useLowQualityUpdate: false);
        if (wasFlying && Plane is { IsFlying: false, GroundedWheels: > 0 }) TouchDown(fall);
        if (!Plane.IsFlying) Driver.RockFree(new(Inputs.Move.X, throttle));
    }

    /// <summary>Swings it round what it has struck, tail up.</summary>
    protected override void Rebound(in Contact collision, Vector3 normal, float struck)
    {
        var body = Vehicle.Body;
        // A wing that hits a corner takes more of its speed than the slant of that tells.
        float lost = MathF.Max(struck, collision.Impulse.Length() / body.Mass), share = MathF.Min(lost / FullTumble, 1);
        if (lost < LeastTumble) return;
        var arm = collision.Point - body.Transform.Position - Vector3.UnitY * WeightAbove;
        Plane.Tumble(Vector3.Cross(arm, normal).Unit() * (TumbleSpin * share));
        body.Push(Vector3.UnitY * (TumbleLift * share), ForceMode.VelocityChange);
        if (!IsHimself && collision.Velocity.Length() > BreakingSpeed)
            Hit(VehicleUtils.PlainHit(Vehicle.ID, RuntimeIDUtils.UndefinedID, GetVehicleMaxHP(), DamageType.Collision, collision.Point, normal));
    }

    /// <summary>Lets him feel, hear and see his wheels touch the ground.</summary>
    private void TouchDown(float fall)
    {
        Camera.StartCameraEffect(CameraEffectType.Shake, Numbers.Lerp(LandingShake, 1, Numbers.InverseLerp(0, HardLanding, fall)));
        Depot.Sounds.Play(VehicleSounds.LightCrash, Vehicle.Transform.Position, 0);
        foreach (float aside in (ReadOnlySpan<float>)[-HalfTrack, HalfTrack])
        {
            smoke.Set(Vehicle.Transform.ToWorld(Vector3.UnitX * aside));
            Effects.EmitEffect(smoke);
        }
        EndChirp();
        (chirp, chirpsUntil) = (Depot.Sounds.Play(((CarStatus)Vehicle.Status).CarInfo.BrakeSound, Vehicle.Transform, 0), Clock.Now + ChirpSeconds);
    }

    private void EndChirp()
    {
        Depot.Sounds.Stop(chirp);
        chirp = -1;
    }

    /// <summary>The sea breaks its fall, and much of it.</summary>
    protected override void OnDrowned()
    {
        base.OnDrowned();
        // Afloat it dips in again and again.
        if (IsHimself || Vehicle.Body.Velocity.Length() < LeastTumble) return;
        var (body, speed) = (Vehicle.Body, Vehicle.Body.Velocity.Length());
        body.Velocity *= SpeedAfterDitching;
        float damage = speed * SeaHardness * Vehicle.Info.Kind.DamagePerSpeed;
        Hit(VehicleUtils.PlainHit(Vehicle.ID, RuntimeIDUtils.UndefinedID, damage, DamageType.Collision, Vehicle.Model.DamageParticlePoint.Position, Vector3.UnitY));
    }

    protected override DriverInput ReadInput() => default;
}
