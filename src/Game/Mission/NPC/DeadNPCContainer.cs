using Halyard.Game.Common.Facts;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC;

/// <summary>Raised when somebody dies.</summary>
public readonly record struct DeadNPCContainer(int OwnerID, int OtherID, string NpcType, FractionType Fraction) : IFact;
