using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Vehicle;

/// <summary>A helicopter was spawned.</summary>
public readonly record struct HelicopterSpawnedContainer(int Id, bool IsPolice) : IFact;
