using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Location.Sectors;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>Owns tanks, aircraft, boats and balls without a driver, and spawns one at each of their places whenever the hero comes near.</summary>
[Singleton]
public sealed class SpecialVehicleManager : ParkingHolder, ISpecialVehicleManager, IPostResolved
{
    /// <summary>Height that is above every roof on which a vehicle waits.</summary>
    private const float Sky = 200;

    /// <summary>Seconds until a place is looked at again on which somebody stood.</summary>
    private const float RetrySeconds = 2;

    /// <summary>Distance from its place within which a vehicle still counts as being there, in metres.</summary>
    private const float Nearby = 10;

    /// <summary>
    /// Speeds at which an aircraft without a pilot hits the ground, in metres a second: up to the first it only settles, from the second on it breaks.
    /// </summary>
    private const float SoftLanding = 4, FatalFall = 15;

    /// <summary>The places whose sector has become active, until their ground is there and nothing is in their way.</summary>
    private readonly List<(SpawnInfo Spawn, double From)> awaited = [];

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private SpawnInfo[] spawnInfos = [];

    public void PostResolved()
    {
        loadSceneManager.OnLocation(location =>
        {
            spawnInfos = location.Find<SpecialVehiclePlaces>()?.Spawns ?? [];
            Await(place => Sectors.IsInActiveSector(place));
        });
        Sectors.AddListener<SectorActivateEvent>(news => Await(place => news.ReadOnlySectors.Contains(Sectors.GetSector(place))),
            EventContextType.Scene);
    }

    public bool GetSpecialVehicleInfo(string vehicleName, [NotNullWhen(true)] out VehicleInfo? info)
    {
        info = Depot.Database.FindInfo<VehicleInfo>(vehicleName);
        return info is { Kind.IsCarLike: false } && Depot.CanMake(info);
    }

    public int SpawnSpecialVehicle(string vehicleName, Vector3 position, Quaternion rotation)
    {
        if (!GetSpecialVehicleInfo(vehicleName, out var info))
        {
            World.Log.Warn($"\"{vehicleName}\" is no special vehicle that can be built.");
            return RuntimeIDUtils.UndefinedID;
        }
        var status = Depot.Create(info, position, rotation);
        AddVehicleControl(status);
        return status.VehicleID;
    }

    public VehicleStatus? GetSpecialVehicleStatus(int id) => Find(id)?.Status;

    protected override string? BrawlAction(VehicleStatus status)
        => status.Info is { Prototype: VehiclePrototype.Heli, Kindred: Kindred.Police } ? "Brawl/PoliceHelicopter" : null;

    /// <summary>One that the hero has left in the air falls to pieces, and its blast is his doing.</summary>
    protected override float DamageOf(ParkedVehicle vehicle, in Contact collision, float knock)
    {
        float speed = Vector3.Dot(collision.RelativeVelocity, collision.Normal);
        if (vehicle.Info.Prototype is not (VehiclePrototype.Heli or VehiclePrototype.Aircraft) || collision.OtherBody != null || speed < SoftLanding)
            return base.DamageOf(vehicle, collision, knock);
        vehicle.Status.FlungAt = Clock.Now;
        return vehicle.Status.MaxHealth * MathF.Pow(speed / FatalFall, 2);
    }

    protected override bool IsListed(ParkedVehicle vehicle) => IsPlayerCanGetInVehicle(vehicle.ID);

    protected override void OnFrame()
    {
        base.OnFrame();
        for (int i = awaited.Count - 1; i >= 0; i--)
        {
            var (spawn, from) = awaited[i];
            var place = PlaceOf(spawn);
            if (!Sectors.IsInActiveSector(place)) awaited.RemoveAt(i);
            else if (Clock.Now < from || IsGroundComing(place)) continue;
            else if (SpawnIfFree(spawn, isLate: from > 0)) awaited.RemoveAt(i);
            else awaited[i] = (spawn, Clock.Now + RetrySeconds);
        }
    }

    private static Vector3 PlaceOf(SpawnInfo spawn) => new(spawn.At.X, 0, spawn.At.Y);

    private void Await(Func<Vector3, bool> isNear)
    {
        foreach (var spawn in spawnInfos)
            if (isNear(PlaceOf(spawn)) && !IsAwaited(spawn)) awaited.Add((spawn, 0));
    }

    private bool IsAwaited(SpawnInfo spawn)
    {
        foreach (var (known, _) in awaited)
            if (known == spawn) return true;
        return false;
    }

    /// <summary>
    /// Puts a vehicle on the highest ground of its place: the pad on a roof, the water at a pier. False while somebody is in the way.
    /// </summary>
    /// <param name="isLate">Then it must not appear before the player's eyes.</param>
    private bool SpawnIfFree(SpawnInfo spawn, bool isLate)
    {
        if (!GetSpecialVehicleInfo(spawn.Vehicle.Name, out var info)) return true;
        var place = PlaceOf(spawn);
        var ground = World.Physics.Ray(place + Vector3.UnitY * Sky, -Vector3.UnitY, 2 * Sky, MissionLayers.FixedGround(World.Layers));
        if (ground.Found) place = ground.Point;
        if (Water.IsInWater(place + Vector3.UnitY * 0.1f, out float surface)) place.Y = surface;
        var rotation = Rotations.Yaw(spawn.Turn);
        foreach (var vehicle in Depot.Shown)
            if (vehicle.Info == info && Vector3.Distance(vehicle.Transform.Position, place) < Nearby) return true;
        if (!VehicleUtils.HasRoom(info, place, rotation) || (isLate && Camera.Sees(info, place, rotation))) return false;
        SpawnSpecialVehicle(spawn.Vehicle.Name, place, rotation);
        return true;
    }
}
