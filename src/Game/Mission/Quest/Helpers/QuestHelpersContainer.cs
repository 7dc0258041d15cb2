/*
 * Fans game events out to the parts that carry out a quest, such as its people and its changes to
 * the hero, and lets those parts reach one another. The constructor builds the helpers, and
 * PostInject must fill their injected fields before they can do their work. A quest counts as
 * running while Tasks is set: without it, ProcessUpdate and the reports do nothing, whereas the
 * resets go through regardless. Reports funnel through Tell, which stops passing them to helpers
 * once Tasks is no longer the machine it began with.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Quest.Helpers;

/// <summary>
/// Owns the helpers, and forwards every report of the game to them and then to the running task. A helper may end the quest in the middle of that;
/// those after it then get nothing.
/// </summary>
internal sealed class QuestHelpersContainer : IQuestAction, ISubBean, IPostInject
{
    /// <summary>
    /// Null until injection, so the constructor can use neither of these two.
    /// </summary>
    [Inject] private BindoraContext context = null!;
    [Inject] private IQuestPlaces places = null!;

    /// <summary>
    /// The order counts: updates, reports and resets run through it from first to last. A helper
    /// that has a property but is missing here would get no injection, update, report or reset.
    /// </summary>
    private readonly Helper[] helpers;

    public QuestHelpersContainer(World world)
    {
        // Set before the helpers are built, since they receive this container while it is
        // unfinished. The properties of helpers further down the list are still null then, so a
        // helper's constructor must not reach for them.
        World = world;
        helpers =
        [
            SpawnCleaner = new(this),
            NpcHelper = new(this),
            TransformerHelper = new(this),
            VehicleHelper = new(this),
            CustomPrefabHelper = new(this),
            PlayerHelper = new(this),
            PoliceHelper = new(this),
            ScoreHelper = new(this),
            TimerHelper = new(this),
            ZoneHelper = new(this),
            AdsHelper = new(this),
            BossHelper = new(this),
            SpatialObjectHelper = new(this),
            JumperHelper = new(this),
            BrawlQuestHelper = new(this),
            QuestSpawnHelper = new(this),
            ArenaHelper = new(this),
            QuestTurretsHelper = new(this),
        ];
    }

    public World World { get; }

    /// <summary>
    /// The same objects as in the array, by type, so that helpers can use one another:
    /// QuestPlayerHelper clears the spot through SpawnCleaner before it teleports the hero.
    /// </summary>
    public QuestAreaCleaner SpawnCleaner { get; }
    public QuestNpcHelper NpcHelper { get; }
    public QuestTransformerHelper TransformerHelper { get; }
    public QuestVehicleHelper VehicleHelper { get; }
    public QuestCustomPrefabHelper CustomPrefabHelper { get; }
    public QuestPlayerHelper PlayerHelper { get; }
    public QuestPoliceHelper PoliceHelper { get; }
    public QuestScoreHelper ScoreHelper { get; }
    public QuestTimerHelper TimerHelper { get; }
    public QuestZoneHelper ZoneHelper { get; }
    public QuestAdsHelper AdsHelper { get; }
    public QuestBossHelper BossHelper { get; }
    public QuestSpatialObjectHelper SpatialObjectHelper { get; }
    public QuestJumperHelper JumperHelper { get; }
    public BrawlQuestHelper BrawlQuestHelper { get; }
    public QuestSpawnHelper QuestSpawnHelper { get; }
    public QuestArenaHelper ArenaHelper { get; }
    public QuestTurretsHelper QuestTurretsHelper { get; }

    public QuestPropertyContainer QuestPropertyContainer { get; } = new();

    /// <summary>Tasks of the running quest; null without one, and while it ends.</summary>
    public TaskStateMachine? Tasks { get; set; }

    /// <summary>Told of an error in a helper or task, which must not reach whoever reported.</summary>
    public Action<Exception>? TaskFailed { get; set; }

    public void PostInject()
    {
        // The helpers are made with new, so their [Inject] fields, such as npcManager in
        // QuestNpcHelper, stay null until this call.
        foreach (var helper in helpers) context.InjectDependenciesTo(helper);
    }

    public Standpoint Locate(QuestPoint point) => places.Locate(point);

    public void ProcessUpdate()
    {
        // Kept for comparison, as an update may end the quest or replace it; the remaining helpers
        // then skip this round. The null check is needed as well, because null would equal null
        // and update them without a quest.
        var run = Tasks;
        foreach (var helper in helpers)
            if (run != null && Tasks == run) helper.UpdateProcess();
    }

    /// <summary>Set while the traces of a quest that was won are removed: what it gave the hero may stay.</summary>
    public bool IsWon { get; private set; }

    public void ResetHelpers(bool isWon)
    {
        // QuestNpcHelper reads this during its reset: after a win, the beaten who had already left
        // the quest stay lying, otherwise they are removed too. Calling the overload without an
        // argument counts as not won.
        IsWon = isWon;
        ResetHelpers();
        IsWon = false;
    }

    public void ResetHelpers()
    {
        foreach (var helper in helpers) helper.ResetHelper();
    }

    /// <summary>
    /// ownerID is the one who was killed, otherID the one who did it. QuestNpcHelper marks him as
    /// killed before the current task hears of it.
    /// </summary>
    public void NpcKilledAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, DamageType damageType)
        => Tell((ownerID, otherID, pos, fraction, damageType),
            static (to, said) => to.NpcKilledAction(said.ownerID, said.otherID, said.pos, said.fraction, said.damageType));

    public void PickUpTaskItemAction(string pickupName, int amount)
        => Tell((pickupName, amount), static (to, said) => to.PickUpTaskItemAction(said.pickupName, said.amount));

    public void RemoveItemById(int id) => Tell(id, static (to, said) => to.RemoveItemById(said));

    public void NPCChangeHPAction(int ownerID, int otherID, Vector3 pos, FractionType fraction, float currentHP, float maxHP)
        => Tell((ownerID, otherID, pos, fraction, currentHP, maxHP),
            static (to, said) => to.NPCChangeHPAction(said.ownerID, said.otherID, said.pos, said.fraction, said.currentHP, said.maxHP));

    public void BossHitAction(HitBossContainer hitBossContainer) => Tell(hitBossContainer, static (to, said) => to.BossHitAction(said));

    public void PlayerGetInVehicleQuestAction(int idCar, string carName)
        => Tell((idCar, carName), static (to, said) => to.PlayerGetInVehicleQuestAction(said.idCar, said.carName));

    public void PlayerGetOutVehicleQuestAction(Vector3 pos, bool force)
        => Tell((pos, force), static (to, said) => to.PlayerGetOutVehicleQuestAction(said.pos, said.force));

    public void VehicleWasDestroy(int vehicleID) => Tell(vehicleID, static (to, said) => to.VehicleWasDestroy(said));

    public void VehicleChangeHPAction(int ownerID, int otherID, float currentHP, float maxHP, DamageType damageType)
        => Tell((ownerID, otherID, currentHP, maxHP, damageType),
            static (to, said) => to.VehicleChangeHPAction(said.ownerID, said.otherID, said.currentHP, said.maxHP, said.damageType));

    public void VehicleWasAttachAerostat(int vehicleID) => Tell(vehicleID, static (to, said) => to.VehicleWasAttachAerostat(said));

    public void VehicleWasDetachAerostat(int vehicleID) => Tell(vehicleID, static (to, said) => to.VehicleWasDetachAerostat(said));

    public void VehicleRemoveFromInactiveSector(int vehicleID) => Tell(vehicleID, static (to, said) => to.VehicleRemoveFromInactiveSector(said));

    public void NPCWasAttachAerostat(int npcID) => Tell(npcID, static (to, said) => to.NPCWasAttachAerostat(said));

    public void NPCWasDetachAerostat(int npcID) => Tell(npcID, static (to, said) => to.NPCWasDetachAerostat(said));

    public void AerostatBind(int objectId) => Tell(objectId, static (to, said) => to.AerostatBind(said));

    public void AerostatBrakeBind(int objectId) => Tell(objectId, static (to, said) => to.AerostatBrakeBind(said));

    /// <summary>
    /// Tell needs a value to pass on; the 0 is only a filler that the lambda discards.
    /// </summary>
    public void PlayerWasDie() => Tell(0, static (to, _) => to.PlayerWasDie());

    public void PlayerResurrect() => Tell(0, static (to, _) => to.PlayerResurrect());

    public void PlayerWasArrested() => Tell(0, static (to, _) => to.PlayerWasArrested());

    public void FinishMiniGame(bool result, int score) => Tell((result, score), static (to, said) => to.FinishMiniGame(said.result, said.score));

    public void AddScore(int score) => Tell(score, static (to, said) => to.AddScore(said));

    public void BossKilledAction(int bossID) => Tell(bossID, static (to, said) => to.BossKilledAction(said));

    public void QuestBrawlScoreChange(int value) => Tell(value, static (to, said) => to.QuestBrawlScoreChange(said));

    public void NPCChangePresenterAction(ChangeNpcPresenterContainer data) => Tell(data, static (to, said) => to.NPCChangePresenterAction(said));

    public void TutorialScenarioCompleted() => Tell(0, static (to, _) => to.TutorialScenarioCompleted());

    public void JailEscapeAction(bool isSuccess) => Tell(isSuccess, static (to, said) => to.JailEscapeAction(said));

    public void InteractAxisAction() => Tell(0, static (to, _) => to.InteractAxisAction());

    public void VehicleLooted(int vehicleID) => Tell(vehicleID, static (to, said) => to.VehicleLooted(said));

    /// <summary>
    /// The arguments travel in said, as a tuple if there are several, so the lambdas can be static
    /// and capture nothing.
    /// </summary>
    private void Tell<T>(T said, Action<IQuestAction, T> report)
    {
        if (Tasks is not { } run) return;
        try
        {
            // If a friend whose loss fails the quest is killed, QuestNpcHelper, second of
            // eighteen, fails it; once that changes Tasks, the other sixteen are skipped.
            foreach (var helper in helpers)
                if (Tasks == run) report(helper, said);
            // Read only now, so the report goes to the task that is current after the helpers have
            // acted on it. It comes from run, not from Tasks, which may have changed meanwhile.
            if (run.CurrentTask is { } task) report(task, said);
        }
        catch (Exception error) when (TaskFailed != null)
        {
            // The first error ends this report for the helpers still to come and for the task.
            // Without a handler in TaskFailed the filter does not match, and the error goes on to
            // the caller.
            TaskFailed(error);
        }
    }
}
