namespace Halyard.Game.Common.Facts;

/// <summary>A helicopter arrived.</summary>
public readonly record struct HelicopterSpawnedContainer(int Id, bool IsPolice) : IFact;
