using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.StandIns;

/// <summary>Hears what becomes of the hero during a quest.</summary>
public interface IQuestAction
{
    void PlayerWasDie();

    void PlayerResurrect();

    void PlayerWasArrested();
}

public interface IQuestReceiver : IBean
{
    /// <summary>That of the running quest.</summary>
    IQuestAction GetActionReceiver();
}

public interface IGlobalQuestManager : IBean
{
    /// <summary>The quest that was about to start does not.</summary>
    void AbortQuestOnStart();
}

public interface IQuestVehicleAdapter : IBean
{
    /// <summary>Takes the hero's car away, so that a quest can start.</summary>
    void RemovePlayerCar();
}

public enum CutSceneType { Prison = 1 }

public interface ICutScenesManager : IBean
{
    /// <summary>Calls back once, when the scene is over.</summary>
    void PlayCutScene(CutSceneType type, Action over);
}

/// <summary>No quest runs, and scenes are over at once.</summary>
public sealed class NoQuests : Component, IQuestReceiver, IQuestAction, IGlobalQuestManager, IQuestVehicleAdapter, ICutScenesManager
{
    public IQuestAction GetActionReceiver() => this;

    public void PlayerWasDie() { }

    public void PlayerResurrect() { }

    public void PlayerWasArrested() { }

    public void AbortQuestOnStart() { }

    public void RemovePlayerCar() { }

    public void PlayCutScene(CutSceneType type, Action over) => over();
}
