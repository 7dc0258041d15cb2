using System.Numerics;
using Halyard.Engine;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Quest.Helpers;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>
/// The base of a quest's tasks. A kind of task is a derived class with a constructor that takes its <see cref="QuestData"/>; quest files name it by
/// its class. Each run of a quest creates its tasks anew, but within a run one may start several times. Its injected fields are filled before the first
/// one starts.
/// </summary>
internal abstract class AbstractTask(QuestData data) : QuestListener, ISubBean
{
    /// <summary>Tells whoever has left the quest's vehicle to get back into it.</summary>
    protected const string ReturnStringTag = "Race/Return";

    [Inject] private IQuestManager questManager = null!;
    [Inject] private IPlayerManager playerManager = null!;

    private readonly string? nextTask = data.Name("nextTask", NameKind.Step, null);
    private Action<TaskStatus>? taskStatusChange;

    /// <summary>Name by which other tasks refer to this one; mostly empty.</summary>
    public string Name { get; } = data.Value.Text("name", "");

    /// <summary>Text key of the instruction; empty keeps the previous one.</summary>
    public string Description { get; } = data.Name("description", NameKind.Text, "");

    /// <summary>Text key of what is left to do right now.</summary>
    public virtual string Instruction => Description;

    /// <summary>What the tasks of a quest share: its people, vehicles, timer and score.</summary>
    public QuestHelpersContainer Helpers { protected get; set; } = null!;

    /// <summary>Whether the quest itself ends, and its helpers are about to clean up.</summary>
    protected bool IsQuestOver => Helpers.Tasks == null;

    /// <summary>Whether it sets the scene for the rest of the quest, and so also runs where the hero begins at a later task.</summary>
    public virtual bool SetsScene => false;

    /// <summary>Whether no more traffic comes.</summary>
    public virtual bool NeedsFreeLanes { get; } = data.Flag("freesLanes");

    /// <summary>Whether the quest is lost if the hero gets out of his vehicle.</summary>
    public virtual bool FailsOnFoot => false;

    /// <summary>Hour of the day to which it sets the city's clock.</summary>
    public virtual float? Hour => null;

    protected World World => Helpers.World;

    protected Vector3 PlayerPosition => playerManager.GetPlayerPosition();

    /// <summary>Models that it may show, which are read ahead as soon as its quest starts.</summary>
    public virtual IEnumerable<string> GetModels(World world) => [];

    public void StartTask(Action<TaskStatus> reactionOnChangeTaskStatus)
    {
        taskStatusChange = reactionOnChangeTaskStatus;
        SetUpTask();
    }

    /// <summary>Called once a frame while it is the current task, also in a pause, but not during a talk.</summary>
    public virtual void UpdateProcess() { }

    /// <summary>Ends the task because the quest has failed.</summary>
    public void QuestFail() => End();

    /// <summary>Completes the task at once, for developers.</summary>
    public virtual void Skip() => FinishTask();

    /// <summary>The name of the next task, if it specifies one, whether it finished or failed. A name that no task has completes the quest.</summary>
    public virtual bool TryGetNextTask(out string next)
    {
        next = nextTask ?? "";
        return nextTask != null;
    }

    /// <summary>The figures of the progress line; the same array as long as they stay the same.</summary>
    public virtual object?[] GetTaskProgress() => [];

    public virtual string GetTaskLocalizationKey() => "TaskProgressKey";

    public virtual string GetTaskStopwatchTimer() => "";

    public override void PlayerWasDie() => FailQuest(QuestLoss.Beaten);

    public override void PlayerWasArrested() => FailQuest(QuestLoss.Arrested);

    public override string ToString() => GetType().Name;

    protected virtual void SetUpTask() { }

    /// <summary>Cleans up. It runs once for each start, on every way out, before the next task begins.</summary>
    protected virtual void ClearTask() { }

    /// <summary>Finishes the task and starts the next one, within this call. Only the first report of each start counts.</summary>
    protected void FinishTask() => End()?.Invoke(TaskStatus.Finished);

    /// <summary>Fails the task and returns to the previous one.</summary>
    protected void FailTask() => End()?.Invoke(TaskStatus.Failed);

    protected void FailQuest(QuestLoss cause = QuestLoss.None) => questManager.FailCurrentQuest(cause);

    protected Standpoint Locate(QuestPoint point) => Helpers.Locate(point);

    private Action<TaskStatus>? End()
    {
        var report = taskStatusChange;
        taskStatusChange = null;
        if (report != null) ClearTask();
        return report;
    }
}

/// <summary>A task that does one thing and finishes at once.</summary>
internal abstract class InstantTask(QuestData data) : AbstractTask(data)
{
    protected abstract void Do();

    protected sealed override void SetUpTask()
    {
        Do();
        FinishTask();
    }
}
