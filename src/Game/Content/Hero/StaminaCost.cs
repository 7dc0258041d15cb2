namespace Halyard.Game.Content;

/// <param name="ActionType">What is paid for.</param>
/// <param name="Cost">Of one jump, one shot or one physics step.</param>
/// <param name="Stat">Adds to the cost, if any.</param>
public readonly record struct StaminaCost(StaminaActionType ActionType, float Cost, Key<StatTypeInfo> Stat = default);
