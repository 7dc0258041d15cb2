using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Quest;

/// <summary>Receives reports of the game for the running quest. Without one, they are dropped.</summary>
public interface IQuestAction
{
    /// <summary>Called when somebody dies; the other id is his killer's.</summary>
    void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType);

    void PickUpTaskItemAction(string pickupName, int amount);

    /// <summary>Called when a pickup has been taken.</summary>
    void RemoveItemById(int id);

    /// <summary>Called when somebody is hit and survives.</summary>
    void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP);

    void BossHitAction(HitBossContainer hitBossContainer);

    void PlayerGetInVehicleQuestAction(int idCar, string carName);

    /// <summary>The hero has left the vehicle at this place; by force where he was thrown or pulled out.</summary>
    void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force);

    void VehicleWasDestroy(int vehicleID);

    void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP, DamageType damageType);

    void VehicleWasAttachAerostat(int vehicleID);

    void VehicleWasDetachAerostat(int vehicleID);

    void VehicleRemoveFromInactiveSector(int vehicleID);

    void NPCWasAttachAerostat(int npcID);

    void NPCWasDetachAerostat(int npcID);

    /// <summary>Called when a balloon was tied to something.</summary>
    void AerostatBind(int objectId);

    void AerostatBrakeBind(int objectId);

    void PlayerWasDie();

    void PlayerResurrect();

    void PlayerWasArrested();

    void FinishMiniGame(bool result, int score);

    void AddScore(int score);

    void BossKilledAction(int bossID);

    void QuestBrawlScoreChange(int value);

    void NPCChangePresenterAction(ChangeNpcPresenterContainer data);

    void TutorialScenarioCompleted();

    void JailEscapeAction(bool isSuccess);

    /// <summary>Called when the hero, being a car, was steered or driven.</summary>
    void InteractAxisAction();

    void VehicleLooted(int vehicleID);
}
