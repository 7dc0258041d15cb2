using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Common.Values;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Mission.Camera.Effects;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Hud.Tips;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Effects;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for helicopters, which turn to the view.</summary>
[Singleton]
public sealed class HelicopterPlayerActor : DrivingActor
{
    /// <summary>Speeds downwards at which touching down begins to be felt and shakes the picture most, in metres a second, and the least of that.</summary>
    private const float SoftLanding = 0.8f, HardLanding = 9, LeastJolt = 0.25f;

    /// <summary>Speeds in metres a second from which a crash knocks it aside, and with which it does most.</summary>
    private const float LeastKnock = 8, FullKnock = 25;

    /// <summary>Seconds from one misfire of a burning engine to the next, and how hard each jerks the machine aside.</summary>
    private static readonly RangedFloat MisfireSeconds = new(0.7f, 1.9f), Misfire = new(0.22f, 0.5f);

    /// <summary>Height of the view's direction below which it counts as one from above, and the metres behind the machine at which such a point lies.</summary>
    private const float SteepView = -0.87f, Behind = 10;

    /// <summary>What only those inside hear, by metres a second.</summary>
    private static readonly CarSound.Data Slipstream = new(VehicleSounds.Slipstream,
        VolumeCurve: Curve.Lines((6, 0), (45, 1)), PitchCurve: Curve.Lines((0, 0.8f), (60, 1.15f)));

    [Inject] private IAirView airView = null!;
    [Inject] private IGpsManager gpsManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    private HelicopterVehicleParent helicopter = null!;
    private Downwash downwash = null!;
    private SoundLayers slipstream = null!;
    private float fallSpeed;
    private double nextMisfire;

    public override string KeySituation => KeySituations.Aircraft;

    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => airView;

    protected override bool IsDelicate => true;

    public override string Tip => TipType.Helicopter;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Heli;

    public override bool IsOnGround() => Held != null && !helicopter.IsEngineReady;

    protected override void BeginDrive()
    {
        fallSpeed = 0;
        helicopter = (HelicopterVehicleParent)Vehicle.Model.VehicleParent!;
        helicopter.KeepsBladesClear = true;
        // Somebody who changes in the air must not fall while his rotor gathers speed.
        if (IsHimself) helicopter.StartAtOnce();
        // He may change back at any time, and goes on along the streets.
        gpsManager.SetActiveGps(IsHimself);
        Inputs.FollowAxis(InputType.VerticalHelicopter);
        downwash = new(Vehicle, Effects, waterManager);
        slipstream = new(Depot.Sounds, [Slipstream]);
        airView.Open();
        airView.SetVehicleControlPanel(Vehicle.Info);
        airView.InteractButtonCooldown();
    }

    protected override void EndDrive()
    {
        downwash.Remove();
        slipstream.Stop();
        gpsManager.SetActiveGps(false);
    }

    /// <summary>Does nothing, so that its rotor turns on: started anew after a jump to another place, it would let the helicopter fall.</summary>
    protected override void OnTeleported() { }

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        helicopter.UpdateMoveParameters(SpeedStat, Quickness);
    }

    protected override void ProcessDrive()
    {
        downwash.Show(helicopter.CanFly, sinks: Inputs.Axis(InputType.VerticalHelicopter) < 0);
        slipstream.Play(Vehicle.Transform, helicopter.VelocityMagnitude);
        airView.ShowEngine(!VehicleMotorInWater);
        airView.ShowHeight(Altimeter.Read(Vehicle.Body, Vehicle.Info.VehicleDimensions));
    }

    protected override void StepDrive()
    {
        helicopter.EngineOn = !VehicleMotorInWater && !IsPlayerDead;
        // Before a race it waits in the air, and may turn.
        bool mayMove = GameConditions.IsCarAccelerationAllowed();
        var move = mayMove ? ReadStick() : Vector2.Zero;
        helicopter.InputForMove = new(move.X, mayMove ? Inputs.Axis(InputType.VerticalHelicopter) : 0, move.Y, FindPointBehind());
        helicopter.FixedUpdateProcess(useLowQualityUpdate: false);
        FeelLanding();
        if (Vehicle.IsAblaze && helicopter.CanFly && Clock.Now >= nextMisfire) Stutter();
    }

    /// <summary>Lets it sag and swing aside for a moment: whoever flies on in a burning machine has to fight for it.</summary>
    private void Stutter()
    {
        nextMisfire = Clock.Now + MisfireSeconds.Random(World.Random);
        helicopter.Knock(Misfire.Random(World.Random) * (World.Random.Chance(0.5f) ? 1 : -1));
        Depot.Sounds.Play(VehicleSounds.LightCrash, Vehicle.Transform.Position, 0);
    }

    /// <summary>
    /// The point from which it heads away, which is where the camera stands. One that looks down on it from right above tells no direction by its place, but
    /// still by what is up in its picture.
    /// </summary>
    private Vector3 FindPointBehind()
    {
        if (Camera.GetGameCameraForward().Y > SteepView) return Camera.GetGameCameraPosition();
        var right = Vector3.Transform(Vector3.UnitX, Camera.GetGameCameraRotation());
        return Vehicle.Transform.Position - Vector3.Cross(right, Vector3.UnitY).Unit() * Behind;
    }

    /// <summary>Knocks it away from what it has struck.</summary>
    protected override void Rebound(in Contact collision, Vector3 normal, float struck)
    {
        if (struck < LeastKnock) return;
        bool isLeft = Vector3.Cross(collision.Point - Vehicle.Transform.Position, normal).Y < 0;
        helicopter.Knock(MathF.Min(struck / FullKnock, 1) * (isLeft ? -1 : 1));
    }

    private void FeelLanding()
    {
        float speed = -Vehicle.Body.Velocity.Y, stopped = fallSpeed - MathF.Max(0, speed);
        fallSpeed = speed;
        if (stopped < SoftLanding) return;
        Camera.StartCameraEffect(CameraEffectType.Shake, Numbers.Lerp(LeastJolt, 1, Numbers.InverseLerp(SoftLanding, HardLanding, stopped)));
        Depot.Sounds.Play(VehicleSounds.LightCrash, Vehicle.Transform.Position, 0);
    }
}
