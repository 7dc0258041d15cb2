namespace Halyard.Game.Common.Facts;

/// <summary>A new pedestrian walks the streets.</summary>
public readonly record struct PedestrianSpawned(int ID, string PedestrianName) : IFact;
