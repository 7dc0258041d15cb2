using Halyard.Game.Mission.Quest.Tasks;

namespace Halyard.Game.Mission.Quest;

internal enum TaskStatus { Finished = 0, Failed = 1 }

/// <summary>
/// The tasks of one run of a quest. A finished task leads to the next, a failed one back to the previous one; the quest is completed after the last,
/// and fails with the first.
/// </summary>
/// <param name="ended">Told whether the quest was completed.</param>
/// <param name="failed">Told of an error in a task, after which the quest can't go on.</param>
internal sealed class TaskStateMachine(IReadOnlyList<AbstractTask> questTasks, Action<bool> ended, Action<Exception> failed)
{
    /// <summary>Tasks that end as they begin start each other. So many in a row are a circle.</summary>
    private const int MostNestedMoves = 200;

    private int nestedMoves, heardBefore;
    private bool isStopped;

    public AbstractTask? CurrentTask { get; private set; }

    /// <summary>
    /// Whether a pursuit has just begun, or is what the hero gets into his car for, or he follows somebody, or waits in the road for a start, or races
    /// others, or a beginner crosses a road or learns to drive.
    /// </summary>
    public bool NeedsFreeLanes => CurrentTask is { NeedsFreeLanes: true }
        || CurrentTask is ISeatTask && questTasks.ElementAtOrDefault(PositionOf(CurrentTask) + 1) is PursuitTask;

    /// <summary>Whether the quest is lost without the vehicle that the hero drives.</summary>
    public bool FailsOnFoot => CurrentTask is { FailsOnFoot: true };

    /// <summary>
    /// Text key of what the hero has to do. Empty keeps the previous one, and null stands for nothing. Films and waits already give way to the next order,
    /// so that one which was carried out does not stand there for a moment. Before a talk and in it there is none.
    /// </summary>
    public string? Instruction => CurrentTask switch
    {
        TimelineTask => FindNextOrder(static task => task is ShowDialogTask),
        EmptyWaitTask { Description: "" } or TeleportPlayerToPositionTask => FindNextOrder(static task => task is ShowDialogTask or TimelineTask),
        ShowDialogTask { Description: "" } => null,
        _ => CurrentTask?.Instruction ?? "",
    };

    /// <summary>Whether the player still has the picture of a talk before his eyes: nothing that takes time came after it.</summary>
    public bool HasJustTalked
        => CurrentTask != null && questTasks.Take(PositionOf(CurrentTask)).LastOrDefault(task => task is not InstantTask) is ShowDialogTask { IsHeard: false };

    /// <summary>All tasks of the quest, in their order.</summary>
    public IReadOnlyList<AbstractTask> All => questTasks;

    /// <summary>Position of the last checkpoint that was reached; 0 without one.</summary>
    public int Checkpoint { get; private set; }

    /// <summary>Position after the last task that has given him things, in this try or in an earlier one; 0 if none has.</summary>
    public int Gifts { get; private set; }

    /// <summary>Position after the last talk that the player has heard, in this try or in an earlier one; 0 if he has heard none.</summary>
    public int Heard { get; private set; }

    /// <param name="first">Position of the checkpoint with which the quest begins; anything else stands for its first task. One that was kept comes before it.</param>
    /// <param name="gifts"><see cref="Gifts"/> of the try before; 0 for the first one.</param>
    /// <param name="heard"><see cref="Heard"/> of the try before; 0 for the first one.</param>
    public void Run(int first, int gifts, int heard)
    {
        (Gifts, Heard, heardBefore) = (gifts, heard, heard);
        first = Math.Max(first, questTasks.ToList().FindLastIndex(task => task is ResumeHereTask { IsKept: true }));
        if (questTasks.ElementAtOrDefault(first) is ResumeHereTask checkpoint) checkpoint.BeginQuest(questTasks.Take(first));
        else first = 0;
        Start(questTasks.ElementAtOrDefault(first));
    }

    public void Stop()
    {
        isStopped = true;
        var task = CurrentTask;
        CurrentTask = null;
        task?.QuestFail();
    }

    private void MoveToNextTask(bool moveToForward)
    {
        int position = PositionOf(CurrentTask!);
        if (CurrentTask is ShowDialogTask && moveToForward) Heard = Math.Max(Heard, position + 1);
        if (position == 0 && !moveToForward) ended(false);
        else if (CurrentTask!.TryGetNextTask(out string next)) Start(questTasks.FirstOrDefault(task => task.Name == next));
        else Start(questTasks.ElementAtOrDefault(position + (moveToForward ? 1 : -1)));
    }

    private void Start(AbstractTask? task)
    {
        CurrentTask = task;
        if (task is ResumeHereTask) Checkpoint = PositionOf(task);
        if (task is GiveItemsToPlayerTask gift)
        {
            int position = PositionOf(task) + 1;
            gift.OnlyRefills = position <= Gifts;
            Gifts = Math.Max(Gifts, position);
        }
        if (task is ShowDialogTask talk) talk.IsHeard = PositionOf(task) < heardBefore;
        if (task == null)
        {
            ended(true);
            return;
        }
        try
        {
            if (++nestedMoves > MostNestedMoves) throw new InvalidOperationException("The tasks go round in a circle, and none of them waits.");
            task.StartTask(TaskStatusChange);
        }
        catch (Exception error) when (!isStopped)
        {
            failed(error);
        }
        finally
        {
            nestedMoves--;
        }
    }

    /// <summary>The order of the current task or of the first after it that has one; null if something has to be heard or seen before that.</summary>
    private string? FindNextOrder(Func<AbstractTask, bool> comesFirst)
        => questTasks.Skip(PositionOf(CurrentTask!)).FirstOrDefault(task => task.Description != "" || task != CurrentTask && comesFirst(task))
            is { Description: not "" } next ? next.Description : null;

    private int PositionOf(AbstractTask task) => questTasks.Index().First(entry => entry.Item == task).Index;

    private void TaskStatusChange(TaskStatus newStatus)
    {
        if (!isStopped) MoveToNextTask(newStatus == TaskStatus.Finished);
    }
}
