using System.Collections;
using System.Numerics;
using System.Text.Json.Nodes;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Traffic.Roads;
using Halyard.Game.Mission.Vehicle.Actors;
using Halyard.Game.Mission.Vehicle.Driving;
using Halyard.Game.Mission.Vehicle.Holders;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>What play scripts can do with vehicles: spawn one, go to the nearest, drive to a place, and read how the hero's is.</summary>
[Singleton]
public sealed class VehicleScripting : Component, ISpawnKind, IScriptTargets, IScriptPilot
{
    /// <summary>Metres: he has arrived; a goal is so near that he leaves the road for it.</summary>
    private const float ArrivalDistance = 4, OffRoadDistance = 40;

    /// <summary>Metres between the places where a moving goal has been, and those that he stays behind it.</summary>
    private const float TrailStep = 5, FollowDistance = 12;

    /// <summary>Metres a second on a straight road and in a right angle.</summary>
    private const float CruisingSpeed = 18, CornerSpeed = 5;

    /// <summary>After so long without moving he backs off for as long.</summary>
    private const float StuckSeconds = 1.2f;

    /// <summary>Metres by which a goal moves when it is the next one, as the checkpoint of a race.</summary>
    private const float NextGoal = 10;

    /// <summary>Metres a second squared at which he brakes for his goal.</summary>
    private const float Braking = 5;

    /// <summary>Seconds that he waits behind others, as at a red light, and metres that he leaves to them.</summary>
    private const float Patience = 15, Gap = 2;

    [Inject] private VehicleDepot depot = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public bool CanSteer => currentActorProcessor.GetCurrentActor() is CarPlayerActor || IsInTank;

    private bool IsInTank => currentActorProcessor.GetCurrentActor() is TankPlayerActor;

    private VehicleContainer? Driven => (currentActorProcessor.GetCurrentActor() as VehicleActor)?.Held;

    /// <summary>"Vehicle/Car/Taxi+NPC/Cop1" has somebody at the wheel; a third key is his passenger.</summary>
    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation)
    {
        string[] keys = key.Split('+', SeatCollection<NPCStatus>.Seats + 1);
        if (depot.Database.FindInfo<VehicleInfo>(keys[0]) is not { } info) return null;
        if (!depot.CanMake(info)) throw new CommandException($"\"{key}\" has no model yet.");
        var status = depot.CreateManned(info, place, rotation, [.. keys.Skip(1).Select(key => new Key<NPCInfo>(key))]);
        depot.Park(status);
        return new Spawned(depot, status);
    }

    /// <summary>"vehicle" is the driver's door of the nearest one that the hero does not have.</summary>
    public Vector3? Find(string name) => name != "vehicle" ? null : depot.Shown.Where(vehicle => vehicle != Driven && vehicle.Status.IsAlive)
        .MinBy(vehicle => Vector3.DistanceSquared(vehicle.Transform.Position, playerManager.GetPlayerPosition()))?.DriverSeat.OpenPosition.Position;

    public JsonObject? TellDriven() => Driven is not { } vehicle ? null : new()
    {
        ["key"] = vehicle.Info.GetName(),
        ["speed"] = Report.Round(Vector3.Dot(vehicle.Body.Velocity, vehicle.Transform.Forward) * CarDriver.MsecToKmh, 1),
        ["health"] = Report.Round(vehicle.Status.CurrentHealth, 1),
        ["upright"] = Report.Round(vehicle.Transform.Up.Y),
        ["beacon"] = vehicle.Model.BeaconLights is { IsOn: true },
    };

    /// <summary>With stick and triggers, along the lanes where there are any; a tank, whose triggers are guns, with the stick alone. A goal that moves is followed on its own way.</summary>
    public IEnumerable Steer(Func<Vector3> goal)
    {
        var trail = goal();
        var route = new Queue<Vector3>(Route(trail));
        double movedAt = Clock.Now, freeAt = Clock.Now, backsUntil = 0, goalMovedAt = double.MinValue;
        try
        {
            while (Driven is { } vehicle && CanSteer)
            {
                var place = vehicle.Transform.Position;
                float speed = Vector3.Dot(vehicle.Body.Velocity, vehicle.Transform.Forward), left = (goal() - place).Flat().Length();
                if (left < ArrivalDistance && speed < 1) break;
                float moved = (goal() - trail).Flat().Length();
                if (moved > NextGoal) route = new(Route(trail = goal()));
                else if (moved > TrailStep)
                {
                    route.Enqueue(trail = goal());
                    goalMovedAt = Clock.Now;
                }
                while (route.Count > 0 && (route.Peek() - place).Flat().Length() < 4 + speed * 0.3f) route.Dequeue();
                float turn = TurnTo(vehicle, route.Count > 0 ? route.Peek() : goal());
                var ahead = route.Where(point => Vector3.Distance(point, place) > 8 + speed * 1.2f).DefaultIfEmpty(goal()).First();
                float bendSpeed = Numbers.Lerp(CruisingSpeed, CornerSpeed, MathF.Abs(TurnTo(vehicle, ahead)) / 25);
                // People get out of a tank's way, not the other way round.
                float room = IsInTank ? float.PositiveInfinity : RoomAhead(vehicle, speed);
                if (!float.IsFinite(room)) freeAt = Clock.Now;
                else if (Clock.Now - freeAt < Patience) (bendSpeed, movedAt) = (MathF.Min(bendSpeed, room), Clock.Now);
                if (MathF.Abs(speed) > 0.5f) movedAt = Clock.Now;
                if (Clock.Now - movedAt > StuckSeconds) backsUntil = (movedAt = Clock.Now) + StuckSeconds;
                float spare = left - (Clock.Now - goalMovedAt < Patience ? FollowDistance : ArrivalDistance);
                if (Clock.Now < backsUntil) Hold(-MathF.Sign(turn), -2);
                else Hold(turn / 25, (left < ArrivalDistance ? 0 : MathF.Min(bendSpeed, 1 + MathF.Sqrt(2 * Braking * MathF.Max(0, spare)))) - speed);
                yield return null;
            }
        }
        finally
        {
            Hold(0, 0);
        }
    }

    /// <summary>Metres to whoever stands or drives close before him; endless where nobody does.</summary>
    private float RoomAhead(VehicleContainer vehicle, float speed)
    {
        var half = vehicle.Info.VehicleDimensions / 2;
        var nose = Probe.Box(vehicle.Transform.ToWorld(new(0, 1, half.Z)), new(2 * half.X, 0.5f, 0.2f), vehicle.Transform.Rotation);
        var hit = World.Physics.Sweep(nose, vehicle.Transform.Forward, 4 + MathF.Max(speed, 0) * 1.4f, new(World.Layers.Mask(MissionLayers.Vehicle, MissionLayers.People), Except: vehicle.Transform.Object));
        return hit.Found ? MathF.Max(0, hit.Distance - Gap) : float.PositiveInfinity;
    }

    private static float TurnTo(VehicleContainer vehicle, Vector3 place)
        => Vectors.SignedAngle(vehicle.Transform.Forward.Flat(), (place - vehicle.Transform.Position).Flat(), Vector3.UnitY);

    private IEnumerable<Vector3> Route(Vector3 goal)
    {
        var from = Driven!.Transform.ToWorld(Vector3.UnitZ * 6);
        bool isFar = (goal - from).Flat().Length() > OffRoadDistance;
        return isFar && World.Scenes.FindComponent<RoadNetwork>()?.CarMap is { } map ? RoadRoute.Find(map, from, goal).Select(point => point.Point)
            : [];
    }

    private void Hold(float steer, float pedal)
    {
        float throttle = IsInTank ? 0 : pedal;
        World.Input.Set(Axis.PadLeftX, Math.Clamp(steer, -1, 1));
        World.Input.Set(Axis.PadLeftY, Math.Clamp(pedal - throttle, -1, 1));
        World.Input.Set(Axis.PadRightTrigger, Math.Clamp(throttle, 0, 1));
        World.Input.Set(Axis.PadLeftTrigger, Math.Clamp(-throttle / 2, 0, 1));
    }

    private sealed class Spawned(VehicleDepot depot, VehicleStatus status) : ISpawned
    {
        public bool IsGone => depot.Find(status.VehicleID) == null;
        public Vector3 Centre => depot.Find(status.VehicleID)!.Transform.ToWorld(Vector3.UnitY * (status.Info.VehicleDimensions.Y / 2));
        public float Health => status.CurrentHealth;
        public string State => !status.IsAlive ? "Wreck" : depot.Find(status.VehicleID) is ParkedVehicle ? "Parked" : "Driven";
    }
}
