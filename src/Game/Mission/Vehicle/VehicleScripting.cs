using System.Collections;
using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>Adds vehicles to play scripts: spawning one, finding the nearest, driving or flying to a place, the action "wreck", and the state of the hero's.</summary>
[Singleton]
public sealed class VehicleScripting : Component, ISpawnKind, IScriptTargets, IScriptPilot, IPostResolved
{
    [Inject] private BindoraContext context = null!;
    [Inject] private VehicleDepot depot = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private ScriptHands hands = null!;

    private WreckAction wreck = null!;

    /// <summary>Whoever has died at the wheel may have no vehicle any more.</summary>
    public bool CanSteer => IsDriving && (currentActorProcessor.GetCurrentActor() is CarPlayerActor || IsInTank || IsInTheAir);

    private bool IsInTank => currentActorProcessor.GetCurrentActor() is TankPlayerActor;

    private bool IsInTheAir => currentActorProcessor.GetCurrentActor() is HelicopterPlayerActor or AircraftPlayerActor;

    /// <summary>All vehicles nearby that still run, without his own.</summary>
    internal IEnumerable<VehicleContainer> Others => depot.Shown.ToArray().Where(vehicle => vehicle != Driven && vehicle.Status.IsAlive);

    internal bool IsDriving => Driven != null;

    private VehicleContainer? Driven => (currentActorProcessor.GetCurrentActor() as VehicleActor)?.Held;

    public void PostResolved() => World.Actions.Add(wreck = context.InjectDependenciesTo(new WreckAction(this)));

    /// <summary>Puts down a vehicle. "Vehicle/Car/Taxi+NPC/Cop1" has somebody at the wheel; a third key is his passenger.</summary>
    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        string[] keys = key.Split('+', SeatCollection<NPCStatus>.Seats + 1);
        if (depot.Database.FindInfo<VehicleInfo>(keys[0]) is not { } info) return null;
        if (!depot.CanMake(info)) throw new CommandException($"\"{key}\" has no model yet.");
        var status = depot.CreateManned(info, place, rotation, [.. keys.Skip(1).Select(key => new Key<NPCInfo>(key))]);
        if (context.GetBeans<IAutopilotHolder>().FirstOrDefault(holder => holder.Steers(info)) is { } holder) holder.AddVehicleControl(status);
        else depot.Park(status);
        return new Spawned(depot, status);
    }

    /// <summary>Resolves "vehicle", or the key of one, to the driver's door of the nearest that the hero does not have.</summary>
    public Vector3? Find(string name) => Others.Where(vehicle => name == "vehicle" || name == vehicle.Info.GetName())
        .MinBy(vehicle => Vector3.DistanceSquared(vehicle.Transform.Position, playerManager.GetPlayerPosition()))?.DriverSeat.OpenPosition.Position;

    public JsonObject? TellDriven() => Driven is not { } vehicle ? null : new()
    {
        ["key"] = vehicle.Info.GetName(),
        ["speed"] = Report.Round(Vector3.Dot(vehicle.Body.Velocity, vehicle.Transform.Forward) * CarDriver.MsecToKmh, 1),
        ["health"] = Report.Round(vehicle.Status.CurrentHealth, 1),
        ["upright"] = Report.Round(vehicle.Transform.Up.Y),
        ["beacon"] = vehicle.Model.BeaconLights is { IsOn: true },
    };

    /// <summary>Steers to a goal, along the lanes where there are any, or through the air. One that moves is followed on its own way.</summary>
    public IEnumerable Steer(Func<Vector3> goal, Haste haste)
    {
        var vehicle = Driven!;
        if (IsInTheAir) return new ScriptFlyer(vehicle, hands, cameraManager, haste >= Haste.Fast).Fly(goal, () => Driven == vehicle && CanSteer);
        var driver = new ScriptDriver(vehicle, roadManager, IsInTank, haste);
        return driver.Drive(goal, () => Driven == vehicle && CanSteer);
    }

    protected override void OnDestroy() => World.Actions.Remove(wreck);

    private sealed class Spawned(VehicleDepot depot, VehicleStatus status) : ISpawned
    {
        public bool IsGone => depot.Find(status.VehicleID) == null;
        public Vector3 Centre => depot.Find(status.VehicleID)!.Transform.ToWorld(Vector3.UnitY * (status.Info.VehicleDimensions.Y / 2));
        public float Health => status.CurrentHealth;
        public string State => !status.IsAlive ? "Wreck" : depot.Find(status.VehicleID) is ParkedVehicle ? "Parked" : "Driven";
    }
}
