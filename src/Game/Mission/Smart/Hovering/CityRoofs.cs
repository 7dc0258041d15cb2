using System.Numerics;
using Halyard.City.Land;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Smart.Hovering;

/// <summary>The height map of a location for whatever flies over it; one without is flat.</summary>
public sealed class CityRoofs : Component
{
    public required HeightGrid Heights { get; init; }

    /// <summary>Notes of searches that have ended, for the next ones.</summary>
    internal Stack<FlightNotes> SpareNotes { get; } = [];

    /// <summary>The highest roof on the straight way between two places.</summary>
    public float Highest(Vector3 from, Vector3 to)
    {
        Vector2 start = new(from.X, from.Z), way = new Vector2(to.X, to.Z) - start;
        int steps = (int)(way.Length() / HeightGrid.Cell) + 1;
        float highest = 0;
        for (int i = 0; i <= steps; i++) highest = MathF.Max(highest, Heights[HeightGrid.Nearest(start + way * i / steps)]);
        return highest;
    }

    protected override void OnCreate() => SpareNotes.Push(new());
}
