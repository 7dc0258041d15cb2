using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.City.Paths;

/// <summary>Converts lanes and footways into the graphs that traffic and people follow in play.</summary>
internal static class RoadMapExport
{
    /// <summary>Distance in metres from the hero within which a guard's post is manned before any other.</summary>
    private const float GuardsFirstWithin = 110;

    public static RoadMap Of(PathMap paths) => new(paths.Points.Select(point => new RoadPoint
    {
        Spawner = point.IsSpawner,
        Parking = point.IsParking,
        Point = point.At,
        Rotation = Rotations.Look(new(point.Ahead.X, 0, point.Ahead.Y), Vector3.UnitY),
        SpeedLimit = point.Speed,
        IsGuard = point.Guards.Length > 0,
        IsCrossing = point.IsCrossing,
        Priority = point.Guards.Length > 0 ? SpawnPriority.High : SpawnPriority.Standard,
        PriorityDistance = point.Guards.Length > 0 ? GuardsFirstWithin : 0,
        NPCsTypes = point.Guards,
        // Ways lead out of guarded ground, but not into it.
        LinkedPointIndexes = [.. point.Links.Where(link => !paths.Points[link].IsPrivate || point.IsPrivate)],
    }));
}
