using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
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
            && pathfindManager.CreatePathRequest(car.ID, car.Autopilot.SensorPoint, target, RequestAgent.Car, heading: FindHeading(car));
    }

    /// <summary>Finds the direction in which it would rather set out.</summary>
    protected virtual Vector3 FindHeading(SmartCar car) => car.Transform.Forward;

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

/// <summary>Requests a path away from the hero. It turns back rather than drive past him.</summary>
internal sealed class CreatePathRequestAwayFromPlayer : CreatePathRequest
{
    /// <summary>Far places that are drawn, of which it takes the one that lies least beyond him.</summary>
    private const int Candidates = 8;

    [Inject] private IRoadManager roadManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    protected override Vector3 FindHeading(SmartCar car) => WayToHero(car) is var way && Vector3.Dot(way, car.Transform.Forward) > 0 ? -way : car.Transform.Forward;

    protected override Vector3? FindTarget(SmartCar car)
    {
        var (place, toHero) = (car.Transform.Position, WayToHero(car));
        (Vector3? Point, float Beyond) best = (null, float.PositiveInfinity);
        for (int i = 0; i < Candidates; i++)
            if (roadManager.GetGroundedVehicleMap().GetRandomRoadPointInactiveSector() is { Point: var point }
                && Vector3.Dot((point - place).Unit(), toHero) is var beyond && beyond < best.Beyond) best = (point, beyond);
        return best.Point;
    }

    private Vector3 WayToHero(SmartCar car) => (playerManager.GetPlayerPosition() - car.Transform.Position).Flat().Unit();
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
