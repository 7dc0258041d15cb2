/*
 * Finds a spot near the hero and puts an ordered vehicle there at once. IsDeliveryPointInWater and
 * OrderVehicle both run the search in FindPlace, each time afresh, so the spot can differ between
 * the two calls. OrderVehicle records the new id in a set, which IsDeliveredVehicle reads and
 * RemoveVehicleFromWater shrinks.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.World.Water;

namespace Halyard.Game.Mission.Vehicle.Neighbours;

/// <summary>Until vehicles come by air, an ordered one is simply parked on the nearest free, level ground around the hero.</summary>
public sealed class KerbsideDelivery : Component, IStandIn, IVehicleDeliveryManager
{
    private const float RemoveDistance = 200;

    /// <summary>Metres: the rings that are searched, and how far above or below the hero the ground may lie.</summary>
    private const float Nearest = 6, Farthest = 30, RingStep = 4, MostStep = 3;

    private const int PlacesOnRing = 12;

    private readonly HashSet<int> delivered = [];

    [Inject] private VehicleDepot depot = null!;
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IWaterManager waterManager = null!;
    [Inject] private IVehiclePaints vehiclePaints = null!;

    public bool IsCanOrderVehicle(string vehicleName) => depot.CanMake(Record(vehicleName));

    /// <summary>
    /// True whenever the search finds no place at all, be it for water, a slope, a wall or lack of
    /// room.
    /// </summary>
    public bool IsDeliveryPointInWater(string vehicleName) => FindPlace(Record(vehicleName)) == null;

    public void OrderVehicle(string vehicleName)
    {
        var info = Record(vehicleName);
        // Without a place the order ends here silently: nothing is created and no id is recorded.
        if (FindPlace(info) is not var (place, rotation)) return;
        var status = depot.Create(info, place, rotation, vehiclePaints.PaletteFor(info));
        delivered.Add(status.VehicleID);
        depot.Park(status);
    }

    public bool IsDeliveredVehicle(int id) => delivered.Contains(id);

    public bool IsRemoveByDistance(Vector3 position) => (position - playerManager.GetPlayerPosition()).Flat().Length() > RemoveDistance;

    public void RemoveVehicleFromWater(int id) => delivered.Remove(id);

    private VehicleInfo Record(string vehicleName) => depot.Database.GetInfo<VehicleInfo>(vehicleName);

    private (Vector3, Quaternion)? FindPlace(VehicleInfo info)
    {
        var hero = playerManager.GetPlayerTransform();
        var rotation = Rotations.Yaw(hero.Euler.Y);
        var ground = MissionLayers.Ground(World.Layers);
        for (float radius = Nearest; radius <= Farthest; radius += RingStep)
        {
            // Starts at 1 because 0 would be straight ahead. The integer division pairs the steps:
            // 1 gives -30 degrees, 2 gives 30, 3 gives -60, and so on up to 11, which gives -180,
            // directly behind.
            for (int i = 1; i < PlacesOnRing; i++)
            {
                // First where he sees it, but never right in his way: he may be driving.
                float turn = (i + 1) / 2 * (i % 2 == 0 ? 360f : -360f) / PlacesOnRing;
                var way = Vector3.Transform(Vector3.UnitZ, rotation * Rotations.Yaw(turn));
                // An obstacle between the hero and the spot rules it out, so that the vehicle does
                // not end up behind a wall.
                if (World.Physics.Ray(hero.Position + Vector3.UnitY * 1.5f, way, radius, MissionLayers.CameraObstacles(World.Layers)).Found) continue;
                var hit = World.Physics.Ray(hero.Position + way * radius + Vector3.UnitY * MostStep, -Vector3.UnitY, 2 * MostStep, ground);
                // A normal whose Y is 0.95 leans about 18 degrees, the steepest ground accepted.
                if (!hit.Found || hit.Normal.Y < 0.95f || MathF.Abs(hit.Point.Y - hero.Position.Y) > 1 || waterManager.IsInWater(hit.Point)) continue;
                if (VehicleUtils.HasRoom(info, hit.Point, rotation)) return (hit.Point + Vector3.UnitY * 0.1f, rotation);
            }
        }
        return null;
    }
}
