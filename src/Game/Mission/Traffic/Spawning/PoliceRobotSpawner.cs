using Halyard.Engine.Maths;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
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

    /// <summary>One who was asked for, and waits for a place out of sight.</summary>
    private Key<TransformerInfo> ordered;

    public override bool TrySpawn()
    {
        if (policeManager.CurrentCriminalStars() < LeastStars) ordered = default;
        else if (ordered.IsNone && policeManager.NeedSpawnPoliceTransformer(out var robot)) ordered = robot;
        if (ordered.IsNone || DrawMovingPoint() is not { } point) return false;
        var rotation = Rotations.Look(NextOf(point).Point - point.Point);
        if (!IsHiddenRoom(Depot.Database.GetInfo(Depot.Database.GetInfo(ordered).VehicleName), point.Point, rotation)) return false;
        transformerManager.SpawnTransformVehicle(ordered, point.Point, rotation);
        ordered = default;
        return true;
    }
}
