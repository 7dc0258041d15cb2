using Halyard.Game.Content;
using Halyard.Game.Global.Localization;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>A telekinesis task: stages of objects to carry, push, pull or break, one after another.</summary>
internal sealed class GravigunTask(QuestData data) : AbstractTask(data)
{
    private readonly GravigunTaskContainer[] stages = data.List("stages", stage => new GravigunTaskContainer(stage));
    private readonly string targetReachedEffect = data.Value.Text("targetReachedEffect", "AttractionEffects/TargetWasReached");
    private readonly string targetReachedSound = data.Name("targetReachedSound", NameKind.Sound, SoundType.Reward);
    private readonly float waitSpawnTime = data.Number("waitSpawnTime", 1);

    /// <summary>Shows a counter with this text besides the line of progress.</summary>
    private readonly string targetDescription = data.Name("targetDescription", NameKind.Text, "");

    private object?[] progress = [];
    private double? spawnTime;
    private int currentIndex;

    public override object?[] GetTaskProgress() => progress;

    public override void UpdateProcess()
    {
        if (!Helpers.QuestSpawnHelper.AllTargetsReached()) return;
        spawnTime ??= World.Clock.Now + waitSpawnTime;
        if (World.Clock.Now <= spawnTime) return;
        (currentIndex, spawnTime) = (currentIndex + 1, null);
        Count();
        if (currentIndex < stages.Length) Helpers.QuestSpawnHelper.SpawnTaskContainer(stages[currentIndex]);
        else FinishTask();
    }

    protected override void SetUpTask()
    {
        (currentIndex, spawnTime) = (0, null);
        if (stages.Length == 0)
        {
            FinishTask();
            return;
        }
        Helpers.QuestSpawnHelper.SetTargetReachedEffect(targetReachedEffect, targetReachedSound);
        Helpers.QuestSpawnHelper.SpawnTaskContainer(stages[0]);
        QuestReferences.QuestDataAdapter.ToggleKillsCounter(targetDescription != "");
        Count();
    }

    protected override void ClearTask() => QuestReferences.QuestDataAdapter.ToggleKillsCounter(false);

    private void Count()
    {
        progress = [currentIndex, stages.Length];
        if (targetDescription != "")
            QuestReferences.QuestDataAdapter.UpdateKillsInfo(QuestReferences.LocalizationManager.Translate(new LocalizationManager.String(targetDescription, progress)));
    }
}
