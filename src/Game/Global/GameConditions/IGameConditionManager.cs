namespace Halyard.Game.Global.GameConditions;

/// <summary>Answers questions about the state of play, so that nobody has to know who knows.</summary>
public interface IGameConditionManager : IGameConditionHolder
{
    bool IsTutorialActive();

    bool IsTutorialShowing();

    bool IsFinalScenarioElement();

    bool IsQuestActive();

    bool PreparingForQuest();

    bool WeaponChangeLocked();

    bool IsCarAccelerationAllowed();

    bool IsInteractButtonAllowed();

    bool IsPlayerInCriminalArea();

    /// <summary>Asks until the first refusal; whoever refuses may call back when the way is free.</summary>
    bool AllowedToStartQuest(Action? afterResolve);

    /// <summary>Empty where there is none.</summary>
    string GetCurrentLocationName();

    bool MaxNpcInGameReached();

    bool MinGuardNPCInGameReached();

    bool IsPlayerAlive();

    bool isFirstSession();
}
