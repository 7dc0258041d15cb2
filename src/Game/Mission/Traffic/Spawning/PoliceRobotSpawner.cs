using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Police;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Brings the robots whom the police ask for. They come as cars.</summary>
public sealed class PoliceRobotSpawner : VehicleSpawner
{
    /// <summary>Fewer stars never ask for one.</summary>
    private const int LeastStars = 4;

    [Inject] private IPoliceManager policeManager = null!;
    [Inject] private ITransformerManager transformerManager = null!;

    public override bool TrySpawn()
    {
        if (policeManager.CurrentCriminalStars() < LeastStars || DrawMovingPoint() is not { } point) return false;
        var rotation = Rotations.Look(NextOf(point).Point - point.Point);
        if (!policeManager.NeedSpawnPoliceTransformer(out var name) || !IsHiddenRoom(Depot.Database.GetInfo(Depot.Database.GetInfo(name).VehicleName), point.Point, rotation))
            return false;
        transformerManager.SpawnTransformVehicle(name, point.Point, rotation);
        return true;
    }
}
