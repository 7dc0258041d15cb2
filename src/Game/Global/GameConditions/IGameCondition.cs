namespace Halyard.Game.Global.GameConditions;

/// <summary>Answers one of the questions of <see cref="IGameConditionManager"/>.</summary>
public interface IGameCondition;

public interface ITutorialConditions : IGameCondition
{
    bool IsTutorialActive();

    bool IsTutorialShowing();

    /// <summary>Whether its last part is running, or none.</summary>
    bool IsFinalScenarioElement();
}

public interface IQuestConditions : IGameCondition
{
    bool IsQuestActive();

    /// <summary>Whether a quest is selected and waits for its start.</summary>
    bool PreparingForQuest();

    /// <summary>Whether the player is being told why he has lost a quest, and may try again.</summary>
    bool IsLossShown();
}

public interface IWeaponChangeLocker : IGameCondition
{
    bool WeaponChangeLocked();
}

public interface IVehicleConditions : IGameCondition
{
    bool IsCarAccelerationAllowed();

    bool IsInteractButtonAllowed();

    /// <summary>Whether all is lost once the hero gets out of his vehicle, which then must not burn.</summary>
    bool IsVehicleIndispensable();
}

public interface IDangerAreaConditions : IGameCondition
{
    bool IsPlayerInCriminalArea();
}

public interface IQuestBlocker : IGameCondition
{
    /// <summary>Whether a quest may start. If not, it may resolve the reason, for example by asking the player, and then call back.</summary>
    bool AllowedToStartQuest(Action? afterResolve);
}

/// <summary>A manager of people in the world.</summary>
public interface INPCHolder : IGameCondition
{
    int GetNpcCount();

    int GetGuardNpcCount();
}

public interface IPlayerCondition : IGameCondition
{
    bool IsPlayerAlive();
}

public interface IPoliceCondition : IGameCondition
{
    bool IsPlayerWanted();
}
