using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Quest;

/// <summary>No quest runs, and scenes are over at once.</summary>
public sealed class NoQuests : Component, IStandIn, IQuestReceiver, IQuestAction, IGlobalQuestManager, IQuestVehicleAdapter, ICutScenesManager,
    IQuestDataAdapter, IQuestNpcAdapter
{
    public IQuestAction GetActionReceiver() => this;

    public void PlayerWasDie() { }

    public void PlayerResurrect() { }

    public void PlayerWasArrested() { }

    public void PlayerGetInVehicleQuestAction(int vehicleId, string vehicleName) { }

    public void PlayerGetOutVehicleQuestAction(Vector3 vehiclePosition, bool force) { }

    public void VehicleChangeHPAction(int vehicleId, float health, float maxHealth, DamageType damageType) { }

    public void VehicleWasDestroy(int vehicleId) { }

    public void NpcKilledAction(int id, int killerId, Vector3 position, FractionType fraction, DamageType damageType) { }

    public void NPCWasAttachAerostat(int id) { }

    public void NPCWasDetachAerostat(int id) { }

    public bool IsIDQuestVehicle(int id) => false;

    public void AbortQuestOnStart() { }

    public void RemovePlayerCar() { }

    public void PlayCutScene(CutSceneType type, Action over) => over();

    public bool IsIDQuestNPC(int id) => false;

    public void UpdateSliderValues(float value, float maxValue) { }

    public bool TryGetCurrentZone(out QuestZone zone)
    {
        zone = default;
        return false;
    }
}
