/*
 * Gives the reports of IQuestAction empty bodies, so a subclass needs no base call and names only
 * what it reacts to. QuestManager passes its events to its Helpers, which it also hands out as the
 * receiver for others. A subclass has to write "override": a method that merely has the same name
 * hides the empty one, and a call through the base class still ends here.
 */
using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;

namespace Halyard.Game.Mission.Quest;

/// <summary>The default receiver, which ignores every report. Tasks and helpers override those that concern them.</summary>
public class QuestListener : IQuestAction
{
    /// <summary>
    /// QuestManager sends a hit that killed here and not to NPCChangeHPAction, so whoever counts
    /// damage has to handle the last hit as well.
    /// </summary>
    public virtual void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType) { }
    public virtual void PickUpTaskItemAction(string pickupName, int amount) { }
    public virtual void RemoveItemById(int id) { }
    /// <summary>
    /// Comes only for hits that the NPC survives.
    /// </summary>
    public virtual void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP) { }
    /// <summary>
    /// Unlike a hit on an NPC, this one is passed on whole, without being split by its outcome.
    /// </summary>
    public virtual void BossHitAction(HitBossContainer hitBossContainer) { }
    public virtual void PlayerGetInVehicleQuestAction(int idCar, string carName) { }
    public virtual void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force) { }
    public virtual void VehicleWasDestroy(int vehicleID) { }
    public virtual void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP, DamageType damageType) { }
    public virtual void VehicleWasAttachAerostat(int vehicleID) { }
    public virtual void VehicleWasDetachAerostat(int vehicleID) { }
    public virtual void VehicleRemoveFromInactiveSector(int vehicleID) { }
    public virtual void NPCWasAttachAerostat(int npcID) { }
    public virtual void NPCWasDetachAerostat(int npcID) { }
    public virtual void AerostatBind(int objectId) { }
    public virtual void AerostatBrakeBind(int objectId) { }
    public virtual void PlayerWasDie() { }
    public virtual void PlayerResurrect() { }
    public virtual void PlayerWasArrested() { }
    public virtual void FinishMiniGame(bool result, int score) { }
    public virtual void AddScore(int score) { }
    public virtual void BossKilledAction(int bossID) { }
    public virtual void QuestBrawlScoreChange(int value) { }
    public virtual void NPCChangePresenterAction(ChangeNpcPresenterContainer data) { }
    /// <summary>
    /// Sent by QuestManager at the end of any tutorial scenario, without saying which.
    /// </summary>
    public virtual void TutorialScenarioCompleted() { }
    public virtual void JailEscapeAction(bool isSuccess) { }
    public virtual void InteractAxisAction() { }
    public virtual void VehicleLooted(int vehicleID) { }
}
