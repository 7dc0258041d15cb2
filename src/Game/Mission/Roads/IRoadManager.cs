using System.Numerics;
using Halyard.City.Paths;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Roads;

/// <summary>The graphs of roads and pavements of the location.</summary>
public interface IRoadManager : IBean, IPostResolved
{
    /// <summary>A point of the road for a type. None for one that is neither cars nor pedestrians.</summary>
    RoadPoint? GetRoadPoint(int index, RoadMapType type);

    /// <summary>The point to go to next, rather onwards than back.</summary>
    RoadPoint GetNextRoadPointOnTheWay(RoadPoint currentRoadPoint, Vector3 currentLookDirection, RoadMapType type);

    int GetCountRoadPoints(RoadMapType type);

    GroundedVehicleMap GetGroundedVehicleMap();
}
