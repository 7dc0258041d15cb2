using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Crowd;

/// <summary>A new pedestrian walks the streets.</summary>
public readonly record struct PedestrianSpawned(int ID, string PedestrianName) : IFact;
