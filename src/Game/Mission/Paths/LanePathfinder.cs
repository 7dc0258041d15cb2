/*
 * Writes a car's drive over the lane map straight into the request's points, so no request is left
 * running between updates.
 */
using Halyard.Engine.Time;
using Halyard.Game.Mission.Roads;

namespace Halyard.Game.Mission.Paths;

/// <summary>Finds paths for cars in the graph of lanes, at once.</summary>
internal sealed class LanePathfinder(Clock clock, IRoadManager roadManager, float requestLifetime) : Pathfinder(clock, requestLifetime)
{
    protected override void Start(PathRequest request)
    {
        roadManager.GetGroundedVehicleMap().Drives.CalculateDrive(request.From, request.Heading, request.TargetPoint, request.Points);
        // An empty list counts as failure. Either flag lets RemovePathRequest return the object to
        // the pool.
        request.SetStatusFlag(request.Points.Count > 0 ? PathRequestStatus.IsComplete : PathRequestStatus.IsBroken, true);
    }
}
