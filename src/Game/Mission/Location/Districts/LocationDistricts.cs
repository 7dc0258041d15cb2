using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Location.Districts;

/// <summary>The quarters of a location; each has at most one.</summary>
public sealed class LocationDistricts : Component
{
    public required DistrictPoint[] DistrictPoints { get; init; }
}
