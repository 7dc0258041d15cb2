using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Mission.Quest;

/// <summary>No quest runs, and scenes are over at once.</summary>
public sealed class NoQuests : Component, IStandIn, IQuestReceiver, IQuestAction, IGlobalQuestManager, IQuestVehicleAdapter, ICutScenesManager
{
    public IQuestAction GetActionReceiver() => this;

    public void PlayerWasDie() { }

    public void PlayerResurrect() { }

    public void PlayerWasArrested() { }

    public void AbortQuestOnStart() { }

    public void RemovePlayerCar() { }

    public void PlayCutScene(CutSceneType type, Action over) => over();
}
