using Halyard.Game.Common.Facts;

namespace Halyard.Game.Content;

/// <summary>Raised when somebody is killed in his seat.</summary>
public readonly record struct KillPassengerContainer(int PassengerID, string NpcType, bool IsCop, int OtherID, FractionType Fraction,
    bool IsPlayerKill) : IFact;
