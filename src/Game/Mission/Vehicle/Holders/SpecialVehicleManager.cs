using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.World.Sectors;

namespace Halyard.Game.Mission.Vehicle.Holders;

/// <summary>Holds the tanks, aircraft, boats and balls that stand about, and puts one on each of their places whenever the hero comes near.</summary>
[Singleton]
public sealed class SpecialVehicleManager : ParkingHolder, ISpecialVehicleManager, IPostResolved
{
    private readonly List<SpawnInfo> spawnInfos = [];

    public readonly record struct SpawnInfo(string NameVehicle, Vector3 Position, Quaternion Rotation);

    public void PostResolved() => Sectors.AddListener<SectorActivateEvent>(news =>
    {
        foreach (var spawn in spawnInfos)
            if (news.ReadOnlySectors.Contains(Sectors.GetSector(spawn.Position))) SpawnIfFree(spawn);
    }, EventContextType.Scene);

    /// <summary>A location tells where one stands.</summary>
    public void AddSpawn(SpawnInfo spawn)
    {
        spawnInfos.Add(spawn);
        if (Sectors.IsInActiveSector(spawn.Position)) SpawnIfFree(spawn);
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

    protected override bool IsListed(ParkedVehicle vehicle) => IsPlayerCanGetInVehicle(vehicle.ID);

    private void SpawnIfFree(SpawnInfo spawn)
    {
        if (GetSpecialVehicleInfo(spawn.NameVehicle, out var info) && VehicleUtils.HasRoom(info, spawn.Position, spawn.Rotation))
            SpawnSpecialVehicle(spawn.NameVehicle, spawn.Position, spawn.Rotation);
    }
}
