using Halyard.Engine.Maths;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Spawns the robots that the police request. They come as cars.</summary>
public sealed class PoliceRobotSpawner : PoliceOrderSpawner<TransformerInfo>
{
    protected override int LeastStars => 4;

    protected override TransformerInfo? TakeOrder(IPoliceManager police)
        => police.NeedSpawnPoliceTransformer(out var robot) ? Depot.Database.GetInfo(robot) : null;

    protected override bool TryDeliver(TransformerInfo order, LaneStart start)
    {
        var (place, rotation) = (start.Point.Point, Rotations.Look(WayOf(start)));
        if (!IsHiddenRoom(Depot.Database.GetInfo(order.VehicleName), place, rotation)) return false;
        Robots.SpawnTransformVehicle(new(order.GetName()), place, rotation);
        return true;
    }
}
