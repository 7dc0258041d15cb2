using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Seats;

namespace Halyard.Game.Mission.Vehicle.Actors;

public enum CheckObstaclesResult
{
    NoSitPosition = -1,
    Clear = 0,

    /// <summary>Blocked by a wall, or by something else that can't be pushed away.</summary>
    ExistNoBody = 1,

    ExistWithBody = 2,
}

/// <summary>Checks whether the way from a seat to the position outside its door is free, and finds another exit position otherwise.</summary>
public sealed class VehicleExitObstacleChecker(World world)
{
    private const float CapsuleRadius = 0.25f, PointYOffset = 0.6f, DownCheckDistance = 2.5f;

    /// <summary>Distance between a vehicle and somebody who is put down beside it, in metres.</summary>
    private const float Gap = 0.45f;

    private readonly Hit[] raycastHitsBuffer = new Hit[16];

    public CheckObstaclesResult CheckExit(VehicleContainer vehicle, SitPosition door)
    {
        if ((int)door >= vehicle.Presenter.Seats.Length) return CheckObstaclesResult.NoSitPosition;
        var seat = vehicle.Presenter.Seats[(int)door];
        return HasObstacle(vehicle, seat.SitPosition.Position, seat.OpenPosition.Position, vehicle.Transform.Up);
    }

    /// <summary>Looks below a place. Anything but clear means that there is ground close below.</summary>
    public CheckObstaclesResult CheckDownDistance(VehicleContainer vehicle)
        => HasObstacle(vehicle, vehicle.Transform.Position, vehicle.Transform.ToWorld(-Vector3.UnitY * DownCheckDistance), vehicle.Transform.Up);

    /// <summary>Finds a place for feet behind the vehicle, else before it, beside it or on top, however it lies.</summary>
    public Vector3 GetFreeAroundExitPoint(VehicleContainer vehicle)
    {
        var (root, half) = (vehicle.Transform, vehicle.Info.VehicleDimensions / 2);
        var middle = root.ToWorld(Vector3.UnitY * half.Y);
        var ahead = root.Forward.Flat().LengthSquared() > 0.1f ? root.Forward.Flat().Unit() : root.Up.Flat().Unit();
        var aside = Vector3.Cross(Vector3.UnitY, ahead);
        var start = middle - Vector3.UnitY * MathF.Min(PointYOffset, Reach(Vector3.UnitY));
        foreach (var way in (ReadOnlySpan<Vector3>)[-ahead, ahead, -aside, aside])
        {
            var candidate = start + way * (Reach(way) + Gap);
            if (HasObstacle(vehicle, start, candidate, Vector3.UnitY) == CheckObstaclesResult.Clear) return OnGround(vehicle, candidate);
        }
        return middle + Vector3.UnitY * Reach(Vector3.UnitY);

        float Reach(Vector3 way) => Vector3.Dot(Vector3.Abs(root.DirectionToLocal(way)), half);
    }

    /// <summary>The ground at a place beside a vehicle, if it is within a step.</summary>
    public Vector3 OnGround(VehicleContainer vehicle, Vector3 place)
    {
        var filter = new QueryFilter(MissionLayers.Ground(world.Layers), Except: vehicle.Presenter.Object);
        var ground = world.Physics.Ray(place + Vector3.UnitY * PointYOffset, -Vector3.UnitY, 2 * PointYOffset, filter);
        return ground.Found ? ground.Point : place;
    }

    /// <summary>The height of the ground outside a door, as the vehicle sees it.</summary>
    public float GroundAt(VehicleContainer vehicle, VehicleSit door) => vehicle.Transform.ToLocal(OnGround(vehicle, door.OpenPosition.Position)).Y;

    private CheckObstaclesResult HasObstacle(VehicleContainer vehicle, Vector3 start, Vector3 end, Vector3 up)
    {
        var lower = start + up * PointYOffset;
        var body = Probe.Capsule(lower, lower + up * MathF.Max(0.1f, 0.3f * vehicle.Info.VehicleDimensions.Y), CapsuleRadius);
        var filter = new QueryFilter(MissionLayers.ExitObstacles(world.Layers), Except: vehicle.Presenter.Object);
        int count = world.Physics.SweepAll(body, end - start, Vector3.Distance(start, end), filter, raycastHitsBuffer);
        for (int i = 0; i < count; i++)
            if (raycastHitsBuffer[i].Body == null) return CheckObstaclesResult.ExistNoBody;
        return count > 0 ? CheckObstaclesResult.ExistWithBody : CheckObstaclesResult.Clear;
    }
}
