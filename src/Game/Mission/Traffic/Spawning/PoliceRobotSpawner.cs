using Halyard.City.Paths;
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

    protected override bool TryDeliver(TransformerInfo order, RoadPoint point)
    {
        var rotation = Rotations.Look(NextOf(point).Point - point.Point);
        if (!IsHiddenRoom(Depot.Database.GetInfo(order.VehicleName), point.Point, rotation)) return false;
        Robots.SpawnTransformVehicle(new(order.GetName()), point.Point, rotation);
        return true;
    }
}
