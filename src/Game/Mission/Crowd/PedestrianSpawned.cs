using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Crowd;

/// <summary>A pedestrian was spawned.</summary>
public readonly record struct PedestrianSpawned(int ID, string PedestrianName) : IFact;
