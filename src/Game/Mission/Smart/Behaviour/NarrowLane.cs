using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Physics;
using Halyard.Game.Common;
using Halyard.Game.Mission.Roads;
using Halyard.Game.Mission.Traffic.Driving;

namespace Halyard.Game.Mission.Smart.Behaviour;

/// <summary>
/// A lane that is one car wide, seen from a car in it. Whoever stands there keeps to the wall that leaves others more room. That is the same wall for all, or
/// two of them would close the street together.
/// </summary>
internal readonly struct NarrowLane
{
    /// <summary>Metres from a point of a lane within which a car is in it.</summary>
    private const float Reach = 9;

    /// <summary>Metres to the side in which a wall counts, those that a car leaves to it, and those by which the left side has to be wider.</summary>
    private const float Farthest = 4, ToWall = 0.3f, Preference = 0.5f;

    /// <summary>Height in metres at which it looks for a wall: above kerbs and what a car knocks over.</summary>
    private const float Height = 1.1f;

    /// <summary>Metres by which a car may miss its place at the wall, and the sine of the angle by which it may stand askew.</summary>
    private const float Tolerance = 0.45f, Askew = 0.2f;

    private readonly Vector3 way, right, middle;
    private readonly float aside, wanted, skew;

    private NarrowLane(SmartCar car, Vector3 point, Vector3 way)
    {
        var (place, world, size) = (car.Transform.Position, car.Presenter.World, car.Info.VehicleDimensions);
        (this.way, right) = (way, Vector3.Cross(Vector3.UnitY, way));
        aside = Vector3.Dot(place - point, right);
        middle = place - right * aside;
        skew = MathF.Abs(Vector3.Dot(car.Transform.Forward, right));
        var walls = MissionLayers.Fixed(world.Layers);
        var side = Probe.Box(middle + Vector3.UnitY * Height, new(0.1f, 0.4f, size.Z), Rotations.Look(way));
        float onRight = RoomTo(right), onLeft = RoomTo(-right);
        wanted = onLeft > onRight + Preference ? -onLeft : onRight;

        float RoomTo(Vector3 beside)
        {
            var hit = world.Physics.Sweep(side, beside, Farthest, new(walls, Except: car.Transform.Object));
            return MathF.Max(0, (hit.Found ? hit.Distance : Farthest) - size.X / 2 - ToWall);
        }
    }

    /// <summary>Whether the car stands at the wall, along the street.</summary>
    public bool IsAside => MathF.Abs(wanted - aside) < Tolerance && skew < Askew;

    /// <summary>The lane in which a car is; null on wider streets.</summary>
    public static NarrowLane? Find(IRoadManager roads, SmartCar car)
        => roads.GetGroundedVehicleMap().TryGetNearestRoadPoint(car.Transform.Position, out var point) && LaneWay.IsNarrow(point!)
            && Vector3.Distance(point!.Point, car.Transform.Position) < Reach
                ? new(car, point.Point, Vector3.Transform(Vector3.UnitZ, point.Rotation).Flat().Unit()) : null;

    /// <summary>The place at the wall so many metres from the car, the way it looks.</summary>
    public Vector3 PlaceAtWall(Vector3 forward, float metres) => middle + right * wanted + way * (Vector3.Dot(forward, way) < 0 ? -metres : metres);
}
