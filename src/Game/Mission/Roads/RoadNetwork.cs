using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Roads;

/// <summary>The roads of a location; each has at most one.</summary>
public sealed class RoadNetwork : Component
{
    public required RoadMap CarMap { get; init; }
    public required RoadMap PedestrianMap { get; init; }

    /// <summary>The height of the bare ground at a point; without it no road leaves the ground.</summary>
    public Func<Vector2, float>? GroundAt { get; init; }

    /// <summary>The same with the floors of docks and pits.</summary>
    public Func<Vector2, float>? FloorAt { get; init; }
}
