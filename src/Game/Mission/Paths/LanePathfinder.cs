using Halyard.Engine.Time;
using Halyard.Game.Mission.Traffic.Roads;

namespace Halyard.Game.Mission.Paths;

/// <summary>The path requests of cars, which are answered at once out of the map of lanes.</summary>
internal sealed class LanePathfinder(Clock clock, IRoadManager roadManager, float requestLifetime) : Pathfinder(clock, requestLifetime)
{
    protected override void Start(PathRequest request)
    {
        roadManager.GetGroundedVehicleMap().Drives.CalculateDrive(request.From, request.Heading, request.TargetPoint, request.Points);
        request.SetStatusFlag(request.Points.Count > 0 ? PathRequestStatus.IsComplete : PathRequestStatus.IsBroken, true);
    }
}
