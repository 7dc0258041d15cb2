using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Common.Facts;

/// <summary>Somebody died.</summary>
public readonly record struct DeadNPCContainer(int OwnerID, int OtherID, string NpcType, FractionType Fraction) : IFact;
