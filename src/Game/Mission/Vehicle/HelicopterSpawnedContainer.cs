using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>A helicopter arrived.</summary>
public readonly record struct HelicopterSpawnedContainer(int Id, bool IsPolice) : IFact;
