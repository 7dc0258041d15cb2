using Halyard.City.Paths;

namespace Halyard.Game.Mission.Traffic.Spawning;

/// <summary>Where a new vehicle joins a lane.</summary>
/// <param name="Turns">The seed that chooses its branch at every fork, so that where it will be is known before it sets out.</param>
public readonly record struct LaneStart(RoadPoint Point, int Turns);
