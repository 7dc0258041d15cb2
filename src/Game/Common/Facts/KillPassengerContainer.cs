using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Common.Facts;

/// <summary>Somebody died in a vehicle.</summary>
public readonly record struct KillPassengerContainer(int PassengerID, string NpcType, bool IsCop, int OtherID, FractionType Fraction) : IFact;
