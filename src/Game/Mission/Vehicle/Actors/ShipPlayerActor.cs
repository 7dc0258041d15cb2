using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Content;
using Halyard.Game.Content.Stats;
using Halyard.Game.Global.Effects;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Notices;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Panel;
using Halyard.Game.Mission.Vehicle.Sounds;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>The control mode for boats.</summary>
[Singleton]
public sealed class ShipPlayerActor : DrivingActor
{
    /// <summary>Seconds in the air after which it comes down with a splash.</summary>
    private const float SplashSeconds = 0.3f;

    /// <summary>Seconds ashore after which he is told how to get off.</summary>
    private const float AgroundSeconds = 1;

    /// <summary>Speed in metres a second below which a boat that touches the ground does not get off by itself.</summary>
    private const float StuckSpeed = 1.5f;

    /// <summary>Seconds after which a boat ashore looks for the water again.</summary>
    private const double LookSeconds = 0.5;

    /// <summary>Speeds in metres a second from which a keel throws sand, and from which it is heard to run aground.</summary>
    private const float SandSpeed = 1.5f, AgroundSpeed = 4;

    /// <summary>Seconds between two spurts of sand, and after which it can run aground anew.</summary>
    private const double SpurtSeconds = 0.06, AfloatSeconds = 1;

    private static readonly object[] Ahead = [new LocalizationManager.String("Key/Ahead")], Astern = [new LocalizationManager.String("Key/Astern")];

    [Inject] private ICarView carView = null!;
    [Inject] private INotification notification = null!;
    private ShipVehicleParent ship = null!;
    private Splash splash = null!;
    private float airTime, groundTime;
    private double nextLook, nextSpurt;

    private SimpleDirectedVFXParameters Sand { get; } = new(VisualEffectType.Sand);

    protected override string HealthStat => StatTypes.CarHealth;
    protected override IVehicleView View => carView;
    protected override float DrowningDamage => 1;
    protected override bool TellsOfDrowning => false;

    public override bool CanDrive(VehicleStatus status) => status.Info.Prototype == VehiclePrototype.Ship;

    public override bool IsOnGround() => Held != null && ship.IsOnGround();

    protected override void BeginDrive()
    {
        (ship, splash) = ((ShipVehicleParent)Vehicle.Model.VehicleParent!, new(Effects, Depot.Sounds));
        airTime = groundTime = 0;
        nextLook = 0;
        Inputs.OnPress(InputType.NextStation, carView.NextStation);
        carView.Open();
        carView.SetVehicleControlPanel(Vehicle.Info);
        carView.InteractButtonCooldown();
        carView.SetHaveBeaconLight(false);
    }

    protected override void EndDrive() => notification.RemoveNotification(SituationType.Aground);

    protected override void UpdateStatsValues()
    {
        base.UpdateStatsValues();
        ship.MaxForwardSpeed = Vehicle.Info.SpeedLimitAt(Math.Clamp(SpeedStat, 0, 1)) / CarDriver.MsecToKmh;
    }

    protected override void ProcessDrive()
    {
        if (groundTime < AgroundSeconds)
        {
            notification.RemoveNotification(SituationType.Aground);
            return;
        }
        if (Clock.Now < nextLook) return;
        nextLook = Clock.Now + LookSeconds;
        int way = ship.FindWayToWater();
        if (way == 0) notification.CreateNotification(SituationType.Aground, "PlayerAgroundKey", [], 0);
        else notification.CreateNotification(SituationType.Aground, "PlayerAgroundNearKey", way > 0 ? Ahead : Astern, 0);
    }

    protected override void OnDrowned() => carView.TuneRadio();

    protected override void StepDrive()
    {
        ship.SetInput(IsPlayerDead ? 0 : Inputs.Move.X, ReadStick().Y);
        ship.FixedUpdateProcess(useLowQualityUpdate: false);
        if (airTime > SplashSeconds && ship.BoatState == BoatState.Water) splash.Show(Vehicle.Transform.Position, ship.Surface);
        airTime = ship.BoatState == BoatState.Air ? airTime + Clock.Step : 0;
        if (ship.VelocityMagnitude > SandSpeed && Clock.Now >= nextSpurt) Plough();
        groundTime = ship.VelocityMagnitude < StuckSpeed && ship.IsOnGround() ? groundTime + Clock.Step : 0;
    }

    /// <summary>Throws up the sand through which the keel runs, on both sides of the bow.</summary>
    private void Plough()
    {
        if (ship.GroundBelow() != Substance.Sand) return;
        var place = Vehicle.Transform;
        if (Clock.Now > nextSpurt + AfloatSeconds && ship.VelocityMagnitude > AgroundSpeed) Depot.Sounds.Play(VehicleSounds.Aground, place.Position, 0);
        nextSpurt = Clock.Now + SpurtSeconds;
        var half = Vehicle.Info.VehicleDimensions / 2;
        foreach (int side in (ReadOnlySpan<int>)[-1, 1])
        {
            Sand.Set(place.ToWorld(new(side * half.X * 0.6f, 0.1f, half.Z * 0.4f)), Vector3.UnitY + place.Right * side);
            Effects.EmitEffect(Sand);
        }
    }
}
