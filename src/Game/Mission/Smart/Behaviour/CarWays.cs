using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Helpers;
using Halyard.Game.Common.Values;
using Halyard.Game.Mission.Behaviour;
using Halyard.Game.Mission.Paths;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Quest;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Smart.Behaviour;

/// <summary>Requests a path, and is true once it has. Then use <see cref="GetPathFromRequest"/>.</summary>
internal abstract class CreatePathRequest : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPathfindManager pathfindManager = null!;

    public sealed override bool GetDecision(CarBehaviourController runner)
    {
        var car = runner.Car;
        return FindTarget(car) is { } target
            && pathfindManager.CreatePathRequest(car.ID, car.Autopilot.SensorPoint, target, RequestAgent.Car, heading: car.Transform.Forward);
    }

    /// <summary>Finds the car's target position; null where there is nowhere to go.</summary>
    protected abstract Vector3? FindTarget(SmartCar car);
}

internal sealed class CreatePathRequestToPlayer : CreatePathRequest
{
    [Inject] private IPlayerManager playerManager = null!;

    /// <summary>Whether it heads for where he will be in a second.</summary>
    public bool UsePlayerVelocityChecking { get; init; }

    /// <summary>Whether it heads for a place before him.</summary>
    public bool UseRandomOffsetForward { get; init; }

    public RangedFloat RandomOffsetForward { get; init; } = new(0, 5);

    protected override Vector3? FindTarget(SmartCar car)
    {
        var (place, velocity) = (playerManager.GetPlayerPosition(), playerManager.GetPlayerVelocity());
        if (UsePlayerVelocityChecking && velocity != Vector3.Zero) return place + velocity;
        if (!UseRandomOffsetForward) return place;
        return place + playerManager.GetPlayerTransform().Forward * RandomOffsetForward.Random(car.Presenter.World.Random);
    }
}

/// <summary>Requests a path to where the police look for the hero.</summary>
internal sealed class CreatePathRequestToCriminalPosition : CreatePathRequest
{
    [Inject] private IPoliceManager policeManager = null!;

    protected override Vector3? FindTarget(SmartCar car) => policeManager.SearchCriminalPosition();
}

/// <summary>Requests a path to a street ahead.</summary>
internal sealed class CreatePathRequestToExitPoint : CreatePathRequest
{
    private const float MaxDistanceToExitPoint = 50;

    protected override Vector3? FindTarget(SmartCar car) => car.Autopilot.SensorPoint + car.Transform.Forward * MaxDistanceToExitPoint;
}

/// <summary>Requests a path to where it can rejoin the traffic.</summary>
internal sealed class CreatePathRequestToNearestRoadPoint : CreatePathRequest
{
    /// <summary>Points that it first drives along the lane, or it would arrive across it and could not join.</summary>
    private const int PointsAlong = 3;

    [Inject] private IRoadManager roadManager = null!;

    protected override Vector3? FindTarget(SmartCar car)
    {
        var map = roadManager.GetGroundedVehicleMap();
        if (!map.TryGetNearestRoadPoint(car.Transform.Position, out var point)) return null;
        for (int i = 0; i < PointsAlong; i++) point = map.GetNextRandomPoint(point!, car.ID);
        return point!.Point;
    }
}

/// <summary>Requests a path far away from the hero.</summary>
internal sealed class CreatePathRequestToRandomInactiveSector : CreatePathRequest
{
    [Inject] private IRoadManager roadManager = null!;

    protected override Vector3? FindTarget(SmartCar car) => roadManager.GetGroundedVehicleMap().GetRandomRoadPointInactiveSector()?.Point;
}

/// <summary>
/// Drives on along its lane, and at forks away from the hero. False where that leads past him: nobody turns round in the street, for which he would need
/// the pavement.
/// </summary>
internal sealed class GetLaneAwayFromPlayer : BehaviourDecision<CarBehaviourController>
{
    /// <summary>Length of the way, and the distance from the hero at which it would lead past him, in metres.</summary>
    private const float Length = 200, Near = 12;

    /// <summary>Most points of a turn through a junction.</summary>
    private const int LongestTurn = 12;

    private readonly List<Vector3> points = new(40);

    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
    {
        var (map, hero, place) = (roadManager.GetGroundedVehicleMap(), playerManager.GetPlayerPosition(), runner.Car.Transform);
        if (map.FindLaneAhead(place.Position, place.Forward) is not { } point) return false;
        points.Clear();
        float nearest = MathF.Min(Near, Vector3.Distance(place.Position, hero) - 1), way = 0;
        for (var last = place.Position; way < Length; last = point.Point, point = Choose(map, point, hero))
        {
            if (points.Count > 0 && point.Point == last) break;
            if (VelmorUtils.DistancePointLine(hero, last, point.Point) < nearest) return false;
            way += Vector3.Distance(last, point.Point);
            points.Add(point.Point);
        }
        runner.Car.Autopilot.SetWayPoints(points);
        return true;
    }

    /// <summary>The next point of a lane, at a junction that of the street which leads farthest from him.</summary>
    private static RoadPoint Choose(GroundedVehicleMap map, RoadPoint from, Vector3 hero)
    {
        var best = map.GetNextRandomPoint(from, 0);
        for (int i = 1; i < from.LinkedPointIndexes.Length; i++)
            if (map.GetNextRandomPoint(from, i) is var other && !LaneConflicts.ChangesLanes(new(from, other)) && AwayBeyond(other) > AwayBeyond(best)) best = other;
        return best;

        float AwayBeyond(RoadPoint point)
        {
            for (int i = 0; i < LongestTurn && point.IsCrossing; i++) point = map.GetNextRandomPoint(point, 0);
            return Vector3.Distance(point.Point, hero);
        }
    }
}

/// <summary>Drives along the requested path, as soon as that is known.</summary>
internal sealed class GetPathFromRequest : BehaviourDecision<CarBehaviourController>
{
    private readonly List<Vector3> points = new(40);

    [Inject] private IPathfindManager pathfindManager = null!;

    public override bool GetDecision(CarBehaviourController runner)
    {
        if (!pathfindManager.GetPointsFromPathRequest(runner.Car.ID, points)) return false;
        runner.Car.Autopilot.SetWayPoints(points);
        pathfindManager.RemovePathRequest(runner.Car.ID);
        return true;
    }
}

/// <summary>Drives along the route of a quest.</summary>
internal sealed class GetPathFromQuestManager : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IQuestVehicleAdapter questVehicleAdapter = null!;

    public override bool GetDecision(CarBehaviourController runner)
    {
        runner.Car.Autopilot.SetWayPoints(questVehicleAdapter.GetQuestVehicleWayPoints(runner.Car.ID));
        return true;
    }
}

internal sealed class RemovePathRequest : BehaviourDecision<CarBehaviourController>
{
    [Inject] private IPathfindManager pathfindManager = null!;

    public override bool GetDecision(CarBehaviourController runner) => pathfindManager.RemovePathRequest(runner.Car.ID);
}
