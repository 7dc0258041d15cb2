using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.NPC;

/// <summary>The hero ran somebody over with a car.</summary>
public readonly record struct KnockDownContainer(int TargetId) : IFact;
