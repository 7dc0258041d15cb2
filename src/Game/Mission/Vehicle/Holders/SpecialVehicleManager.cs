using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.World.Sectors;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>Holds the tanks, aircraft, boats and balls that stand about, and puts one on each of their places whenever the hero comes near.</summary>
[Singleton]
public sealed class SpecialVehicleManager : ParkingHolder, ISpecialVehicleManager, IPostResolved
{
    /// <summary>Every roof on which a vehicle waits is lower.</summary>
    private const float Sky = 200;

    /// <summary>Those whose sector has become active, until their ground is there.</summary>
    private readonly List<SpawnInfo> awaited = [];

    [Inject] private ILoadSceneManager loadSceneManager = null!;
    private SpawnInfo[] spawnInfos = [];

    public void PostResolved()
    {
        loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
        {
            if (loaded.SceneContainer.SceneType != SceneType.Location) return;
            FindGround();
            spawnInfos = loaded.Scene!.Find<SpecialVehiclePlaces>()?.Spawns ?? [];
            Await(place => Sectors.IsInActiveSector(place));
        }, EventContextType.Scene);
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

    protected override string? BrawlAction(VehicleStatus status) => null;

    protected override bool IsListed(ParkedVehicle vehicle) => IsPlayerCanGetInVehicle(vehicle.ID);

    protected override void OnFrame()
    {
        base.OnFrame();
        for (int i = awaited.Count - 1; i >= 0; i--)
        {
            var place = PlaceOf(awaited[i]);
            if (!Sectors.IsInActiveSector(place)) awaited.RemoveAt(i);
            else if (!IsGroundComing(place))
            {
                SpawnIfFree(awaited[i]);
                awaited.RemoveAt(i);
            }
        }
    }

    private static Vector3 PlaceOf(SpawnInfo spawn) => new(spawn.At.X, 0, spawn.At.Y);

    private void Await(Func<Vector3, bool> isNear)
    {
        foreach (var spawn in spawnInfos)
            if (isNear(PlaceOf(spawn)) && !awaited.Contains(spawn)) awaited.Add(spawn);
    }

    /// <summary>On the highest that there is: the pad on a roof, the water at a pier.</summary>
    private void SpawnIfFree(SpawnInfo spawn)
    {
        if (!GetSpecialVehicleInfo(spawn.Vehicle.Name, out var info)) return;
        var place = PlaceOf(spawn);
        var ground = World.Physics.Ray(place + Vector3.UnitY * Sky, -Vector3.UnitY, 2 * Sky, MissionLayers.FixedGround(World.Layers));
        if (ground.Found) place = ground.Point;
        if (Water.IsInWater(place + Vector3.UnitY * 0.1f, out float surface)) place.Y = surface;
        var rotation = Rotations.Yaw(spawn.Turn);
        if (VehicleUtils.HasRoom(info, place, rotation)) SpawnSpecialVehicle(spawn.Vehicle.Name, place, rotation);
    }
}
