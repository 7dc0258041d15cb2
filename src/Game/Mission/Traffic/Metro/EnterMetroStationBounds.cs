using Halyard.Game.Common.Shapes;

namespace Halyard.Game.Mission.Traffic.Metro;

/// <summary>The entry area of a station.</summary>
public sealed class EnterMetroStationBounds : SpatialBounds
{
    /// <summary>Whether somebody who rides in is taken off his vehicle at once.</summary>
    public bool ForceEnter { get; init; }
}
