using Halyard.City.Paths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Roads;

/// <summary>The roads of a location; each has at most one.</summary>
public sealed class RoadNetwork : Component
{
    public required RoadMap CarMap { get; init; }
    public required RoadMap PedestrianMap { get; init; }

    /// <summary>Without them all roads lie on the ground.</summary>
    public RoadLevels? Levels { get; init; }
}
