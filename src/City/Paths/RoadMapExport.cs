using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.City.Paths;

/// <summary>Turns lanes and pavements into the maps that traffic and people follow in play.</summary>
internal static class RoadMapExport
{
    public static RoadMap Of(PathMap paths) => new(paths.Points.Select(point => new RoadPoint
    {
        Spawner = point.IsSpawner,
        Parking = point.IsParking,
        Point = point.At,
        Rotation = Rotations.Look(new(point.Ahead.X, 0, point.Ahead.Y), Vector3.UnitY),
        SpeedLimit = point.Speed,
        IsGuard = point.Guards.Length > 0,
        NPCsTypes = point.Guards,
        LinkedPointIndexes = [.. point.Links],
    }));
}
