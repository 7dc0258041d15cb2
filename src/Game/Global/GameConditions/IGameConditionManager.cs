namespace Halyard.Game.Global.GameConditions;

/// <summary>Answers questions about the state of play from all registered conditions, so that nobody has to know who knows.</summary>
public interface IGameConditionManager : IGameConditionHolder
{
    bool IsTutorialActive();

    bool IsTutorialShowing();

    bool IsFinalScenarioElement();

    bool IsQuestActive();

    bool PreparingForQuest();

    /// <inheritdoc cref="IQuestConditions.IsLossShown"/>
    bool IsLossShown();

    bool WeaponChangeLocked();

    bool IsCarAccelerationAllowed();

    bool IsInteractButtonAllowed();

    /// <inheritdoc cref="IVehicleConditions.IsVehicleIndispensable"/>
    bool IsVehicleIndispensable();

    bool IsPlayerInCriminalArea();

    /// <summary>Whether a quest may start. It asks until the first refusal, whose owner may call back when the reason is resolved.</summary>
    bool AllowedToStartQuest(Action? afterResolve);

    /// <summary>Name of the location; empty where there is none.</summary>
    string GetCurrentLocationName();

    bool MaxNpcInGameReached();

    bool MinGuardNPCInGameReached();

    bool IsPlayerAlive();

    bool IsPlayerWanted();

    bool isFirstSession();
}
