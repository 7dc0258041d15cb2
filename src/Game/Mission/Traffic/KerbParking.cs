using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Timing;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Performance;
using Halyard.Game.Mission.Location;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Traffic;

/// <summary>
/// Turns the parked instances nearest to the hero into real vehicles of the same look, and those back that nobody has touched. A place whose vehicle
/// was taken, moved or damaged stays empty until he is out of its sight.
/// </summary>
[Singleton]
public sealed class KerbParking : Component, IPostResolved
{
    /// <summary>
    /// Distances in metres within which copies become vehicles, as many as the quality allows, and within which the others are solid.
    /// </summary>
    private const float RealWithin = 65, SolidWithin = 150;

    /// <summary>Metres by which a vehicle seems nearer than a copy, or the two at the limit would take turns.</summary>
    private const float Hold = 8;

    /// <summary>Seconds that the hero's place is looked at ahead, and the metres that it is at most.</summary>
    private const float SecondsAhead = 0.5f, MostAhead = 20;

    /// <summary>Distance from its place at which a vehicle has left it, in metres.</summary>
    private const float Moved = 0.5f;

    /// <summary>Instances of one model to create ahead for those that stand together, and some more for those that drive past.</summary>
    private const int MostExpected = 30, Driving = 4;

    private const float LookSeconds = 0.1f;
    private const int MostMadeAtOnce = 3;

    /// <summary>The number that <see cref="vehicles"/> holds for a copy in place of an id.</summary>
    private const int Copy = -1, Empty = -2;

    private readonly Dictionary<string, VehicleInfo> byModel = [];
    private readonly List<(float Distance, int Car)> nearest = [];
    private readonly SlowUpdateProc look;

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IQualityManager qualityManager = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private TrafficManager trafficManager = null!;
    [Inject] private VehicleDepot depot = null!;

    private ParkingPlaces? places;
    private int[] vehicles = [];

    public KerbParking() => look = new(Look, LookSeconds);

    public void PostResolved()
    {
        foreach (var info in depot.Database.GetAllInfoByType<VehicleInfo>())
            if (info.IsCanParking) byModel.TryAdd(info.Model, info);
        loadSceneManager.OnLocation(Take);
    }

    /// <summary>Whether a vehicle stands where it was parked, and nobody has touched it.</summary>
    public bool Has(int id) => Array.IndexOf(vehicles, id) is >= 0 and var car && IsUntouched(id, places!.Cars[car].Place.Translation);

    /// <summary>Takes the copies in a sphere away. Those that are vehicles already belong to the traffic.</summary>
    public void Clear(Vector3 centre, float radius)
    {
        for (int i = 0; i < vehicles.Length; i++)
        {
            if (vehicles[i] != Copy || Vector3.Distance(places!.Cars[i].Place.Translation, centre) > radius) continue;
            vehicles[i] = Empty;
            places.SetShown(i, false);
        }
    }

    protected override void OnFrame() => look.ProceedOnFixedUpdate();

    private void Take(Scene location)
    {
        places = location.Find<ParkingPlaces>();
        vehicles = [.. Enumerable.Repeat(Copy, places?.Cars.Length ?? 0)];
        foreach (var alike in places?.Cars.GroupBy(car => car.Kind.Model, car => car.Place.Translation) ?? [])
            depot.Expect(byModel[alike.Key], Math.Min(MostTogether([.. alike]), MostExpected) + Driving);
    }

    /// <summary>How many of some places a vehicle's surroundings hold at most.</summary>
    private static int MostTogether(Vector3[] places)
    {
        int most = 0;
        foreach (var middle in places)
        {
            int near = 0;
            foreach (var place in places) near += Vector3.DistanceSquared(place, middle) < RealWithin * RealWithin ? 1 : 0;
            most = Math.Max(most, near);
        }
        return most;
    }

    private void Look()
    {
        if (places is not { IsAlive: true }) return;
        var middle = playerManager.GetPlayerPosition() + (playerManager.GetPlayerVelocity() * SecondsAhead).ClampLength(MostAhead);
        nearest.Clear();
        for (int i = 0; i < vehicles.Length; i++) Review(places, i, Vector3.Distance(places.Cars[i].Place.Translation, middle));
        nearest.Sort();
        int allowed = Math.Min(qualityManager.GetMaxParkingCarCount(), nearest.Count);
        for (int i = allowed; i < nearest.Count; i++) MakeCopy(places, nearest[i].Car);
        for (int i = 0, made = 0; i < allowed && made < MostMadeAtOnce; i++)
            if (TryMakeReal(places, nearest[i].Car)) made++;
    }

    private void Review(ParkingPlaces all, int car, float distance)
    {
        if (vehicles[car] >= 0 && !IsUntouched(vehicles[car], all.Cars[car].Place.Translation)) vehicles[car] = Empty;
        if (vehicles[car] == Empty)
        {
            if (distance < ParkingPlaces.Reach + MostAhead) return;
            vehicles[car] = Copy;
            all.SetShown(car, true);
        }
        if (vehicles[car] == Copy) all.SetSolid(car, distance < SolidWithin);
        else distance -= Hold;
        if (distance < RealWithin) nearest.Add((distance, car));
        else MakeCopy(all, car);
    }

    private bool IsUntouched(int id, Vector3 place)
        => trafficManager.Find(id) is { Status: var status } vehicle && status.CurrentHealth >= status.MaxHealth
            && Vector3.Distance(vehicle.Transform.Position, place) < Moved && vehicle.Transform.Up.Y > 0.9f;

    private bool TryMakeReal(ParkingPlaces all, int car)
    {
        var (kind, paint, place) = all.Cars[car];
        if (vehicles[car] != Copy || World.Companion<LocationGround>().IsComing(place.Translation)) return false;
        all.SetShown(car, false);
        var palette = new VehiclePalette(paint is var (red, green, blue) ? new(red, green, blue, 1) : default, default);
        var status = depot.Create(byModel[kind.Model], place.Translation, all.Cars[car].Rotation, palette);
        trafficManager.AddVehicleControl(status);
        vehicles[car] = status.VehicleID;
        return true;
    }

    private void MakeCopy(ParkingPlaces all, int car)
    {
        if (vehicles[car] < 0) return;
        trafficManager.RemoveVehicleControl(vehicles[car]);
        vehicles[car] = Copy;
        all.SetShown(car, true);
        all.SetSolid(car, true);
    }
}
