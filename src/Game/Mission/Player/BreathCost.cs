using Halyard.Game.Content.Stats;

namespace Halyard.Game.Mission.Player;

/// <param name="ActionType">What is paid for.</param>
/// <param name="Cost">Breath for one physics step.</param>
/// <param name="Stat">Adds to the cost; see <see cref="StatTypes"/>.</param>
public readonly record struct BreathCost(BreathActionType ActionType, float Cost, string Stat = StatTypes.None);
