using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>Finds the next place to walk to on the way to a door: the door itself, or a corner of the vehicle where that is in between.</summary>
internal static class WayRoundVehicle
{
    /// <summary>Metres that he keeps from the corners, and nearer than which he would rub along the vehicle.</summary>
    private const float Berth = 0.6f, Brush = 0.1f;

    /// <summary>So many metres longer a way counts that leads through a wall.</summary>
    private const float BlockedCost = 100;

    public static Vector3 Next(VehicleContainer vehicle, Vector3 from, Vector3 door)
    {
        var (root, half) = (vehicle.Transform, vehicle.Info.VehicleDimensions / 2);
        Vector3 start = root.ToLocal(from), goal = root.ToLocal(door);
        float side = goal.X.Sign();
        if (start.X * side >= half.X + Brush) return door;
        float ahead = Cost(1, out var byNose), behind = Cost(-1, out var byTail);
        return root.ToWorld(ahead <= behind ? byNose : byTail);

        // Round the nose or the tail: past the corner on his own side, unless he is beyond it, and then past that on the door's side.
        float Cost(float end, out Vector3 next)
        {
            Vector3 near = new(-side * (half.X + Berth), 0, end * (half.Z + Berth)), far = near with { X = -near.X };
            bool isBeyond = start.Z * end >= half.Z + Brush;
            next = isBeyond ? far : near;
            return Leg(start, next) + Leg(next, far) + Leg(far, goal);
        }

        float Leg(Vector3 a, Vector3 b)
        {
            var world = root.Object.World;
            var solids = new QueryFilter(MissionLayers.Ground(world.Layers), Except: root.Object);
            bool isBlocked = world.Physics.IsBlocked(root.ToWorld(a.WithY(0.7f)), root.ToWorld(b.WithY(0.7f)), solids);
            return (b - a).Flat().Length() + (isBlocked ? BlockedCost : 0);
        }
    }
}
