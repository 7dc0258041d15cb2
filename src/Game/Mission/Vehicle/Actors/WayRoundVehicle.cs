using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Vehicle.Driving;

namespace Halyard.Game.Mission.Vehicle.Actors;

/// <summary>Finds the next way point to a door: the door itself, or a corner of the vehicle where that is in between.</summary>
internal static class WayRoundVehicle
{
    /// <summary>Distance that he keeps from the corners, and the one nearer than which he would rub along the vehicle, in metres.</summary>
    private const float Berth = 0.6f, Brush = 0.1f;

    /// <summary>Metres by which a way counts as longer that leads through a wall, and one that leads through the vehicle itself.</summary>
    private const float BlockedCost = 100, ThroughCost = 1000;

    /// <summary>Metres by which it does for each corner, so that he does not go back for one that he has nearly passed.</summary>
    private const float CornerCost = 0.3f;

    /// <summary>The corners of the vehicle, in the order in which one passes them.</summary>
    private static readonly Vector3[] Corners = [new(-1, 0, -1), new(-1, 0, 1), new(1, 0, 1), new(1, 0, -1)];

    /// <summary>Answers the next way point, and how long the whole way is. One that leads through a wall counts as much longer.</summary>
    public static (Vector3 Next, float Length) Find(VehicleContainer vehicle, Vector3 from, Vector3 door)
    {
        var (root, half) = (vehicle.Transform, vehicle.Info.VehicleDimensions / 2);
        if (vehicle.Model.VehicleParent is BallVehicleParent ball) half.X = MathF.Max(half.X, ball.HalfWidth);
        Vector3 brushed = half + new Vector3(Brush), start = Outside(root.ToLocal(from)), goal = Outside(root.ToLocal(door));
        if (!IsThrough(start, goal)) return (door, Leg(start, goal));

        var (best, next) = (float.PositiveInfinity, goal);
        for (int i = 0; i < Corners.Length; i++)
        {
            var corner = Corner(i);
            float first = Leg(start, corner) + CornerCost;
            float rest = MathF.Min(Leg(corner, goal), CornerCost + MathF.Min(By(corner, i + 1), By(corner, i + 3)));
            if (first + rest < best) (best, next) = (first + rest, corner);
        }
        return (root.ToWorld(next), best);

        float By(Vector3 corner, int other) => Leg(corner, Corner(other)) + Leg(Corner(other), goal);

        Vector3 Corner(int i) => Corners[i % Corners.Length] * (half + new Vector3(Berth));

        // Whoever leans on it stands within the space that is kept clear.
        Vector3 Outside(Vector3 place)
        {
            place.Y = 0;
            float aside = brushed.X - MathF.Abs(place.X), ahead = brushed.Z - MathF.Abs(place.Z);
            if (aside <= 0 || ahead <= 0) return place;
            return aside < ahead ? place with { X = place.X.Sign() * brushed.X } : place with { Z = place.Z.Sign() * brushed.Z };
        }

        bool IsThrough(Vector3 a, Vector3 b)
        {
            const float touch = 0.001f;
            var (way, enters, leaves) = (b - a, 0f, 1f);
            return Cut(a.X, way.X, brushed.X - touch) && Cut(a.Z, way.Z, brushed.Z - touch) && enters < leaves;

            bool Cut(float at, float along, float most)
            {
                if (along == 0) return MathF.Abs(at) < most;
                float one = (-most - at) / along, other = (most - at) / along;
                (enters, leaves) = (MathF.Max(enters, MathF.Min(one, other)), MathF.Min(leaves, MathF.Max(one, other)));
                return true;
            }
        }

        float Leg(Vector3 a, Vector3 b)
        {
            if (IsThrough(a, b)) return ThroughCost;
            var world = root.Object.World;
            var solids = new QueryFilter(MissionLayers.Ground(world.Layers), Except: root.Object);
            bool isBlocked = world.Physics.IsBlocked(root.ToWorld(a.WithY(0.7f)), root.ToWorld(b.WithY(0.7f)), solids);
            return (b - a).Length() + (isBlocked ? BlockedCost : 0);
        }
    }
}
