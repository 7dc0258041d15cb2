namespace Halyard.Game.Global.GameConditions;

/// <summary>Somebody who knows an answer to one of the questions that <see cref="IGameConditionManager"/> takes.</summary>
public interface IGameCondition;

public interface ITutorialConditions : IGameCondition
{
    bool IsTutorialActive();

    bool IsTutorialShowing();

    /// <summary>Its last part runs, or none.</summary>
    bool IsFinalScenarioElement();
}

public interface IQuestConditions : IGameCondition
{
    bool IsQuestActive();

    /// <summary>A quest is chosen and waits for its start.</summary>
    bool PreparingForQuest();
}

public interface IWeaponChangeLocker : IGameCondition
{
    bool WeaponChangeLocked();
}

public interface IVehicleConditions : IGameCondition
{
    bool IsCarAccelerationAllowed();

    bool IsInteractButtonAllowed();
}

public interface IDangerAreaConditions : IGameCondition
{
    bool IsPlayerInCriminalArea();
}

public interface IQuestBlocker : IGameCondition
{
    /// <summary>Who refuses may clear the way, for example by asking the player, and then call back.</summary>
    bool AllowedToStartQuest(Action? afterResolve);
}

/// <summary>Keeps people in the world.</summary>
public interface INPCHolder : IGameCondition
{
    int GetNpcCount();

    int GetGuardNpcCount();
}

public interface IPlayerCondition : IGameCondition
{
    bool IsPlayerAlive();
}
