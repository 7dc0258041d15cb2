using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>A point of a fairway at the surface, with the indices of the next ones.</summary>
public sealed class WaterRoadPoint(Vector3 point)
{
    public Vector3 Point => point;

    public List<WaterRoadPoint> ConnectedPoints { get; } = [];
}

/// <summary>The graph of fairways of a location.</summary>
public sealed class WaterRoadMap : Component
{
    public required WaterRoadPoint[] WaterRoadPoints { get; init; }

    /// <summary>Outlines of the coastal waters, which are those within the fairways that end where they begin.</summary>
    public required Vector2[][] Coasts { get; init; }

    public bool IsCoastal(Vector3 place)
    {
        foreach (var coast in Coasts)
            if (Vectors.IsWithin(new(place.X, place.Z), coast)) return true;
        return false;
    }

    /// <param name="fairways">Lines from point to point. Those that share a point meet there.</param>
    public static WaterRoadMap Of(Vector2[][] fairways)
    {
        var points = fairways.SelectMany(line => line).Distinct().ToDictionary(place => place, place => new WaterRoadPoint(new(place.X, 0, place.Y)));
        foreach (var line in fairways)
            for (int i = 1; i < line.Length; i++)
            {
                var (from, to) = (points[line[i - 1]], points[line[i]]);
                from.ConnectedPoints.Add(to);
                to.ConnectedPoints.Add(from);
            }
        return new() { WaterRoadPoints = [.. points.Values], Coasts = [.. fairways.Where(line => line[0] == line[^1])] };
    }
}
