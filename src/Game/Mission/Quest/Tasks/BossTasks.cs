using System.Numerics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Boss;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>The base of tasks about the quest's bosses.</summary>
internal abstract class BossTask(QuestData data) : AbstractTask(data)
{
    /// <summary>Metres around the hero within which people have come to fight for a boss.</summary>
    protected const float MinionRadius = 100;

    /// <summary>Counts in the line of progress how many are beaten.</summary>
    private readonly bool showRemainingBossesInQuest = data.Flag("showRemainingBossesInQuest");

    private object?[] progress = [];
    private (int Beaten, int All) count;

    protected int BossesLeft => Helpers.BossHelper.GetSpawnedQuestBossCount();

    public override object?[] GetTaskProgress()
    {
        if (!showRemainingBossesInQuest) return progress;
        int all = Helpers.BossHelper.GetAllBossesInQuestCount();
        if (progress.Length == 0 || count != (all - BossesLeft, all))
        {
            count = (all - BossesLeft, all);
            progress = [count.Beaten, count.All];
        }
        return progress;
    }

    protected void SendMinionsAway() => Helpers.SpawnCleaner.ClearAllNPCs(PlayerPosition, MinionRadius);
}

/// <summary>Spawns bosses, in place of those whom the quest has spawned before.</summary>
internal sealed class SpawnBossTask(QuestData data) : BossTask(data)
{
    private readonly QuestBossSpawn[] spawnBosses = data.List("spawnBosses", boss => new QuestBossSpawn(boss));
    private readonly float clearAreaRadius = data.Number("clearAreaRadius", 1);

    protected override void SetUpTask()
    {
        // Who fought for one that leaves now goes with him.
        if (BossesLeft > 0) SendMinionsAway();
        Helpers.BossHelper.RemoveAllBossesFromQuest();
        foreach (var spawn in spawnBosses)
        {
            if (spawn.Locate(Helpers) is not { } point)
            {
                FailQuest();
                return;
            }
            Helpers.SpawnCleaner.Clear(point.Position, clearAreaRadius);
            Helpers.BossHelper.SpawnQuestBoss(spawn.BossName, point);
        }
        FinishTask();
    }

    private sealed class QuestBossSpawn(QuestData data)
    {
        /// <summary>Whether he appears near the point where the world has started the quest.</summary>
        private readonly bool overrideSpawnPositionBySourcePoint = data.Flag("overrideSpawnPositionBySourcePoint");

        private readonly Vector3 offset = data.Vector("offset");
        private readonly QuestPoint? spawnPosition = data.Flag("overrideSpawnPositionBySourcePoint") ? null : data.Point("at");

        public Key<BossInfo> BossName { get; } = data.Key<BossInfo>("bossName");

        /// <summary>Finds the position in the world; null where the quest was started in another way.</summary>
        public Standpoint? Locate(QuestHelpersContainer helpers)
        {
            if (!overrideSpawnPositionBySourcePoint) return helpers.Locate(spawnPosition!);
            var place = helpers.QuestPropertyContainer.GetQuestSourcePoint() + offset;
            return place == default ? null : new(place, Quaternion.Identity);
        }
    }
}

/// <summary>Beat all bosses whom the quest has brought. Who fights for them goes with the quest.</summary>
internal class KillBossTask(QuestData data) : BossTask(data)
{
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private INPCManager npcManager = null!;

    /// <summary>A fraction whose people all around fall with the last boss; none for nobody.</summary>
    private readonly FractionType fallsWithHim = data.Choice("fallsWithHim", FractionType.None);

    /// <summary>Whether he speaks as soon as he has been seen to go down, in the task after this one. Else the quest waits until he has left the stage.</summary>
    private readonly bool hasLastWord = data.Flag("hasLastWord");

    /// <summary>Game time at which the last one was beaten. The quest only hears of it once he has left the stage, which takes some seconds.</summary>
    private double wonAt = double.PositiveInfinity;

    private bool HasFallen => World.Clock.Now - wonAt > BossManager.FallSeconds;

    public override string Instruction => HasFallen ? "Fight/Over" : Description;

    public override void UpdateProcess()
    {
        if (BossesLeft == 0 || (hasLastWord && HasFallen)) FinishTask();
    }

    public override void BossHitAction(HitBossContainer hitBossContainer)
    {
        if (hitBossContainer.BossHealthPercent > 0 || !Helpers.BossHelper.AreAllBeaten()) return;
        wonAt = Math.Min(wonAt, World.Clock.Now);
        // Enemies whom he has not called fight on until he is gone, but can't take the victory back. The hero's health is free again with the end of the quest.
        Helpers.PlayerHelper.ChangeFreezeHpPoints(true);
        if (fallsWithHim != FractionType.None) PutDown(fallsWithHim);
    }

    public override void PlayerResurrect() => FailQuest(QuestLoss.Beaten);

    protected override void SetUpTask()
    {
        wonAt = double.PositiveInfinity;
        Helpers.BossHelper.ExpectEnd(0);
    }

    protected override void ClearTask()
    {
        if (IsQuestOver) SendMinionsAway();
    }

    private void PutDown(FractionType fraction)
    {
        List<int> people = [];
        npcManager.GetIDsInSphereNonAlloc(PlayerPosition, MinionRadius, people);
        foreach (int id in people)
            if (npcManager.GetFraction(id) == fraction) universalDialer.Dial<IHitReceiverManager>(id).Hit(HitParams.Deadly(id));
    }
}

/// <summary>Reduce a boss's health to a fraction.</summary>
internal sealed class WaitBossHealthTask(QuestData data) : BossTask(data)
{
    private readonly float targetHealthPercent = data.Number("targetHealthPercent");

    /// <summary>Health in percent at which he gives up in the end, where that is a later task.</summary>
    private readonly float givesUpAt = data.Number("givesUpAt", data.Number("targetHealthPercent"));

    protected override void SetUpTask() => Helpers.BossHelper.BeginFight(givesUpAt);

    public override void BossHitAction(HitBossContainer hitBossContainer)
    {
        if (hitBossContainer.BossHealthPercent <= targetHealthPercent) FinishTask();
    }

    /// <summary>Completes the task also if he was beaten while another task ran.</summary>
    public override void UpdateProcess()
    {
        if (BossesLeft == 0 || Helpers.BossHelper.HasGivenUp()) FinishTask();
    }

    protected override void ClearTask() => Helpers.BossHelper.EndFight();
}
