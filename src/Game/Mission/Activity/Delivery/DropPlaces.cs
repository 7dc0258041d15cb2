using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Location.Water;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Mission.Activity.Delivery;

/// <summary>Finds a drop position near the hero: free dry ground, or water for a boat, under the open sky.</summary>
internal sealed class DropPlaces : ISubBean
{
    /// <summary>Distances to the hero in metres: least while he drives, least on foot, and the largest.</summary>
    private const float FarDeliveryCarRadius = 15, MinimumDeliveryCarRadius = 5, MaximumDeliveryCarRadius = 60;

    /// <summary>Height in metres of free sky that it needs.</summary>
    private const float Sky = 30;

    /// <summary>Largest difference in metres to the ground beside him, and the depth that a boat needs.</summary>
    private const float MostStep = 3, LeastDepth = 1.5f;

    private const int PlacesOnRing = 12;

    /// <summary>Free way in metres before a plane that is enough to take off, the height at which it is looked for, and the headings that are tried.</summary>
    private const float RunUp = 150, WingHeight = 1.2f;
    private const int Headings = 12;

    private readonly List<RoadPoint> points = [];

    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IWaterManager waterManager = null!;

    private PhysicsSpace Physics => World.Physics;

    private World World => playerManager.GetPlayerTransform().Object.World;

    private float MinimumDistance => playerManager.IsPlayerCarDrive() ? FarDeliveryCarRadius : MinimumDeliveryCarRadius;

    /// <summary>A position on the ground, and the road point that it occupies, if any.</summary>
    /// <param name="info">The vehicle.</param>
    /// <param name="isHeld">Whether another delivery has taken a road point.</param>
    /// <param name="isOtherSide">Another one is falling to the left of the hero.</param>
    public (Standpoint Point, RoadPoint? Held)? Find(VehicleInfo info, Predicate<RoadPoint> isHeld, bool isOtherSide)
    {
        if (info.Prototype == VehiclePrototype.Ship) return FindBeside(info, isOtherSide, MaximumDeliveryCarRadius) is { } berth ? (berth, null) : null;
        if (info.Prototype == VehiclePrototype.Aircraft && FindRunway(info) is { } runway) return (runway, null);
        var roads = roadManager.GetGroundedVehicleMap();
        points.Clear();
        roads.GetActiveParkingRoadPoints(points);
        if (Nearest(info, isHeld) is { } parking) return parking;
        points.Clear();
        roads.GetActivePointsByDistance(points, playerManager.GetPlayerPosition(), MinimumDistance * MinimumDistance);
        return Nearest(info, isHeld) ?? (FindBeside(info, isOtherSide, MaximumDeliveryCarRadius / 2) is { } beside ? (beside, null) : null);
    }

    /// <summary>Finds the ground on which its wheels would stand.</summary>
    public Vector3? FindGroundBelow(VehicleContainer falling, float delta)
    {
        const float above = 1;
        var from = falling.Transform.Position + Vector3.UnitY * above;
        float way = above - falling.Body.Velocity.Y * delta;
        if (waterManager.IsInWater(falling.Transform.Position, out float surface)) return falling.Transform.Position.WithY(surface);
        var hit = Physics.Ray(from, -Vector3.UnitY, way, new(MissionLayers.Ground(World.Layers), Except: falling.Transform.Object));
        return hit.Found ? hit.Point : null;
    }

    /// <summary>The nearest road point that leaves its driver a way out ahead; where all are closed in, the nearest.</summary>
    private (Standpoint, RoadPoint?)? Nearest(VehicleInfo info, Predicate<RoadPoint> isHeld)
    {
        var (hero, levels) = (playerManager.GetPlayerPosition(), roadManager.GetGroundedVehicleMap().Levels);
        points.RemoveAll(point => !(point.Parking || point.Spawner) || isHeld(point)
            || Vector3.Distance(point.Point, hero) is var distance && (distance < MinimumDistance || distance >= MaximumDeliveryCarRadius)
            || !levels.IsWithinReach(point.Point, hero));
        points.Sort((a, b) => Vector3.DistanceSquared(a.Point, hero).CompareTo(Vector3.DistanceSquared(b.Point, hero)));
        (Standpoint, RoadPoint?)? closedIn = null;
        foreach (var point in points)
        {
            var rotation = WayOf(point) is { } next ? Rotations.Look(next - point.Point) : point.Rotation;
            if (!IsFree(info, point.Point, rotation)) continue;
            var place = (new Standpoint(point.Point, rotation), point);
            if (IsFree(info, point.Point + Vector3.Transform(Vector3.UnitZ * info.VehicleSpawnDimensions.Z, rotation), rotation)) return place;
            closedIn ??= place;
        }
        return closedIn;
    }

    /// <summary>The direction of traffic at a point.</summary>
    private Vector3? WayOf(RoadPoint point) => point.LinkedPointIndexes.Length == 0 ? null
        : roadManager.GetGroundedVehicleMap().GetNextRandomPoint(point, World.Random.Range(0, int.MaxValue)).Point;

    /// <summary>Finds a position for a plane from which it can take off; without one that has the way for it, the one with the longest. Null without any.</summary>
    private Standpoint? FindRunway(VehicleInfo info)
    {
        (Standpoint? Place, float Way) best = (null, 0);
        foreach (var spot in PlacesAround(info, isOtherSide: false, MaximumDeliveryCarRadius))
        {
            if (FindGround(spot) is not { } place) continue;
            float yaw = playerManager.GetPlayerTransform().Euler.Y;
            for (int i = 0; i < Headings; i++)
            {
                var rotation = Rotations.Yaw(yaw + i * 360f / Headings);
                if (IsFree(info, place, rotation) && FreeWay(info, place, rotation) is var way && way > best.Way) best = (new(place, rotation), way);
            }
            if (best.Way >= RunUp) break;
        }
        return best.Place;
    }

    private float FreeWay(VehicleInfo info, Vector3 place, Quaternion rotation)
    {
        const float step = 8;
        var wing = Probe.Box(place + Vector3.UnitY * WingHeight, new(info.VehicleSpawnDimensions.X, 1, 1), rotation);
        var way = Vector3.Transform(Vector3.UnitZ, rotation);
        var hit = Physics.Sweep(wing, way, RunUp, new(MissionLayers.Obstructions(World.Layers)));
        float free = hit.Found ? hit.Distance : RunUp, firm = 0;
        // Beyond a quay the way is free, too.
        for (var ground = place; firm < free && FindGround(ground + way * step) is { } next; ground = next) firm += step;
        return MathF.Min(free, firm);
    }

    /// <summary>Finds a position beside him, or on the next ring around him.</summary>
    private Standpoint? FindBeside(VehicleInfo info, bool isOtherSide, float farthest)
    {
        var rotation = Rotations.Yaw(playerManager.GetPlayerTransform().Euler.Y);
        foreach (var spot in PlacesAround(info, isOtherSide, farthest))
            if ((info.Prototype == VehiclePrototype.Ship ? FindWater(spot) : FindGround(spot)) is { } place && IsFree(info, place, rotation))
                return new(place, rotation);
        return null;
    }

    /// <summary>Positions on rings around him, the nearest ring first, and on each from his side on alternately forward and back.</summary>
    private IEnumerable<Vector3> PlacesAround(VehicleInfo info, bool isOtherSide, float farthest)
    {
        var hero = playerManager.GetPlayerTransform();
        var rotation = Rotations.Yaw(hero.Euler.Y);
        for (float radius = info.VehicleSpawnDimensions.X / 2 + MinimumDistance; radius < farthest; radius += 4)
            for (int i = 0; i < PlacesOnRing; i++)
            {
                float turn = (i + 1) / 2 * (i % 2 == 0 ? -360f : 360f) / PlacesOnRing + (isOtherSide ? 90 : -90);
                yield return hero.Position + Vector3.Transform(Vector3.UnitZ, rotation * Rotations.Yaw(turn)) * radius;
            }
    }

    private Vector3? FindGround(Vector3 spot)
    {
        var hit = Physics.Ray(spot + Vector3.UnitY * MostStep, -Vector3.UnitY, 2 * MostStep, MissionLayers.Ground(World.Layers));
        return hit.Found && hit.Normal.Y > 0.95f ? hit.Point : null;
    }

    private Vector3? FindWater(Vector3 spot)
    {
        var bed = Physics.Ray(spot + Vector3.UnitY * Sky, -Vector3.UnitY, 3 * Sky, MissionLayers.FixedGround(World.Layers));
        var deep = bed.Found ? bed.Point + Vector3.UnitY * LeastDepth : spot.WithY(-LeastDepth);
        return waterManager.IsInWater(deep, out float surface) ? deep.WithY(surface) : null;
    }

    private bool IsFree(VehicleInfo info, Vector3 place, Quaternion rotation)
        => (info.Prototype == VehiclePrototype.Ship || !waterManager.IsInWater(place)) && VehicleUtils.HasRoom(info, place, rotation)
            && !Physics.Ray(place + Vector3.UnitY, Vector3.UnitY, Sky, MissionLayers.Ground(World.Layers)).Found && IsClearOfRoofs(info, place, rotation);

    /// <summary>Whether no house reaches over any part of it, such as a wing.</summary>
    private bool IsClearOfRoofs(VehicleInfo info, Vector3 place, Quaternion rotation)
    {
        var size = info.VehicleSpawnDimensions with { Y = Sky };
        return !Physics.Touches(Probe.Box(place + Vector3.UnitY * (MostStep + Sky / 2), size, rotation), MissionLayers.Structures(World.Layers));
    }
}
