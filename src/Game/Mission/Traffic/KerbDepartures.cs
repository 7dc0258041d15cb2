using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Traffic.Driving;
using Halyard.Game.Mission.Traffic.Spawning;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Vehicle.Holders;

namespace Halyard.Game.Mission.Traffic;

/// <summary>
/// Lets parked cars pull out from the kerb where the player's street is empty of traffic. They stand there already, so that nothing has to appear before
/// his eyes, and no car has to come a long way.
/// </summary>
[Singleton]
public sealed class KerbDepartures : Component, IPostResolved
{
    private const float LookSeconds = 0.3f;

    /// <summary>Number of moving cars in sight below which one sets out.</summary>
    private const int Wanted = 2;

    /// <summary>
    /// Metres within which the player would notice that somebody sits behind the windscreen all at once, and beyond which he would hardly see the car. A rider
    /// is noticed anywhere.
    /// </summary>
    private const float Nearest = 25, Farthest = 80;

    /// <summary>Metres within which he may be about to get in himself.</summary>
    private const float HisOwn = 10;

    /// <summary>Metres that must be free before its bumper, and round it of others that drive.</summary>
    private const float RoomAhead = 4, ClearLane = 14;

    private readonly Dictionary<VehicleInfo, CarForSpawn> drivers = [];
    private readonly SlowUpdateProc look;

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private AutoSpawnController spawner = null!;
    [Inject] private KerbParking kerbParking = null!;
    [Inject] private TrafficManager trafficManager = null!;
    [Inject] private MovingTraffic traffic = null!;
    [Inject] private VehicleDepot depot = null!;

    public KerbDepartures() => look = new(Look, LookSeconds);

    private RandomSource Random => field ??= World.RandomFor("Departures");

    public void PostResolved()
    {
        foreach (var car in depot.Database.GetAllInfoByType<CarForSpawn>())
            if (car.NPCName.Length > 0) drivers.TryAdd(depot.Database.GetInfo(car.VehicleName), car);
    }

    protected override void OnStep() => look.ProceedOnFixedUpdate();

    private void Look()
    {
        if (!spawner.IsSpawning || traffic.Convoy != null) return;
        if (traffic.InSight >= Wanted || trafficManager.GetCountMoveCar() >= qualityManager.GetMaxMovingCarCount()) return;
        var outlook = new Outlook(cameraManager, playerManager);
        foreach (var car in trafficManager.Held)
            if (drivers.TryGetValue(car.Info, out var crew) && IsFitting(car, outlook) && trafficManager.TryDepart(car, Random.Pick(crew.NPCName))) return;
    }

    private bool IsFitting(ParkedVehicle car, in Outlook outlook)
    {
        var place = car.Transform.Position;
        float away = Vector3.Distance(place, playerManager.GetPlayerPosition());
        return !car.Status.HasDriver && away is > HisOwn and < Farthest
            && ((away > Nearest && !car.Info.Kind.IsRidden) || !cameraManager.Sees(car.Info, place, car.Transform.Rotation))
            && outlook.WillShowIn(MovingTraffic.SoonSeconds, place) && kerbParking.Has(car.ID) && HasRoom(car);
    }

    private bool HasRoom(ParkedVehicle car)
    {
        const float height = 0.9f;
        var (size, place) = (car.Info.VehicleDimensions, car.Transform);
        foreach (var other in traffic.Held)
            if (Vector3.Distance(other.Transform.Position, place.Position) < ClearLane) return false;
        var ahead = place.Position + place.Forward * ((size.Z + RoomAhead) / 2 + 0.2f) + Vector3.UnitY * height;
        return VehicleUtils.IsSpaceFree(ahead, place.Rotation, new(size.X / 2, height / 2, RoomAhead / 2));
    }
}
