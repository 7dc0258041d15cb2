/*
 * Runs a quest task through its stages in order, each one a container of targets spawned by the
 * quest's spawn helper. Setup resets the counters and spawns stage 0; after that each update
 * replaces strayed vehicles, recounts delivered targets and, once a stage is complete and a delay
 * has passed, spawns the next stage or finishes the task. The spawn helper tracks the targets, so
 * this class keeps only the stage index, the delay and the running totals.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>A telekinesis task: stages of objects to carry, push, pull or break, one after another.</summary>
internal sealed class GravigunTask(QuestData data) : AbstractTask(data)
{
    [Inject] private IQuestDataAdapter questDataAdapter = null!;
    [Inject] private ILocalizationManager localizationManager = null!;
    [Inject] private IPlayerManager hero = null!;

    /// <summary>Metres from its place at which a vehicle is lost for the task.</summary>
    private const float Strayed = 12;

    private readonly GravigunTaskContainer[] stages = data.List("stages", stage => new GravigunTaskContainer(stage));
    private readonly string targetReachedEffect = data.Value.Text("targetReachedEffect", "AttractionEffects/TargetWasReached");
    private readonly string targetReachedSound = data.Name("targetReachedSound", NameKind.Sound, SoundType.Reward);
    private readonly float waitSpawnTime = data.Number("waitSpawnTime", 1);

    /// <summary>Shows a counter with this text besides the line of progress.</summary>
    private readonly string targetDescription = data.Name("targetDescription", NameKind.Text, "");

    /// <summary>
    /// Delivered count and total over all stages, replaced by a new array only when the count
    /// changes.
    /// </summary>
    private object?[] progress = [];
    /// <summary>
    /// Null until the current stage is complete, then the clock time after which the next one may
    /// start.
    /// </summary>
    private double? spawnTime;
    /// <summary>
    /// reachedBefore sums the targets of finished stages; reached is the count last shown.
    /// </summary>
    private int currentIndex, reachedBefore, reached;

    public override object?[] GetTaskProgress() => progress;

    public override IEnumerable<string> GetModels(World world) => stages.SelectMany(stage => stage.Models);

    public override void UpdateProcess()
    {
        BringVehiclesBack();
        Count();
        if (!Helpers.QuestSpawnHelper.AllTargetsReached()) return;
        // Set only once per stage, so later updates do not push the delay back.
        spawnTime ??= World.Clock.Now + waitSpawnTime;
        if (World.Clock.Now <= spawnTime) return;
        // Must run before the index moves on, as it adds the stage just completed.
        reachedBefore += stages[currentIndex].TargetCount;
        (currentIndex, spawnTime) = (currentIndex + 1, null);
        if (currentIndex < stages.Length) Helpers.QuestSpawnHelper.SpawnTaskContainer(stages[currentIndex]);
        else FinishTask();
    }

    /// <summary>
    /// Starting reached at -1 makes the first Count differ from any real count, so progress is
    /// filled even at zero.
    /// </summary>
    protected override void SetUpTask()
    {
        (currentIndex, spawnTime, reachedBefore, reached) = (0, null, 0, -1);
        if (stages.Length == 0)
        {
            FinishTask();
            return;
        }
        Helpers.QuestSpawnHelper.SetTargetReachedEffect(targetReachedEffect, targetReachedSound);
        Helpers.QuestSpawnHelper.SpawnTaskContainer(stages[0]);
        questDataAdapter.ToggleKillsCounter(targetDescription != "");
        Count();
    }

    protected override void ClearTask() => questDataAdapter.ToggleKillsCounter(false);

    /// <summary>Returns a vehicle into which things are to be put, if he has thrown that away, too.</summary>
    private void BringVehiclesBack()
    {
        foreach (var vehicle in Helpers.VehicleHelper.Vehicles)
        {
            if (vehicle.Order.Group != VehicleGroup.Player || hero.IsCarIDPlayer(vehicle.Id)) continue;
            // The distance is measured from the spawn point in the vehicle's order, height
            // included.
            if (!vehicle.IsGone && Vector3.Distance(vehicle.CurrentPosition, vehicle.Order.Point.Position) < Strayed) continue;
            Helpers.VehicleHelper.RemoveVehicleFromQuest(vehicle.Id, forcedRemoveObject: true);
            Helpers.VehicleHelper.SpawnQuestCarAtPosition(vehicle.Order);
            // One vehicle per update: leaving here avoids enumerating further after the removal
            // and spawn.
            return;
        }
    }

    /// <summary>Shows the number of delivered things, over all stages.</summary>
    private void Count()
    {
        // With stages of 2 and 3 targets, one delivery in the second gives 2 + 1 = 3, shown as 3
        // of 5.
        int now = reachedBefore + Helpers.QuestSpawnHelper.CountReachedTargets();
        if (now == reached) return;
        progress = [reached = now, stages.Sum(stage => stage.TargetCount)];
        if (targetDescription != "")
            questDataAdapter.UpdateKillsInfo(localizationManager.Translate(new LocalizationManager.String(targetDescription, progress)));
    }
}
