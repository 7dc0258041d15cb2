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

    private int nestedMoves;
    private bool isStopped;

    public AbstractTask? CurrentTask { get; private set; }

    /// <summary>All tasks of the quest, in their order.</summary>
    public IReadOnlyList<AbstractTask> All => questTasks;

    public void Run() => Start(questTasks.ElementAtOrDefault(0));

    public void Stop()
    {
        isStopped = true;
        var task = CurrentTask;
        CurrentTask = null;
        task?.QuestFail();
    }

    private void MoveToNextTask(bool moveToForward)
    {
        int position = questTasks.Index().First(entry => entry.Item == CurrentTask).Index;
        if (position == 0 && !moveToForward) ended(false);
        else if (CurrentTask!.TryGetNextTask(out string next)) Start(questTasks.FirstOrDefault(task => task.Name == next));
        else Start(questTasks.ElementAtOrDefault(position + (moveToForward ? 1 : -1)));
    }

    private void Start(AbstractTask? task)
    {
        CurrentTask = task;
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

    private void TaskStatusChange(TaskStatus newStatus)
    {
        if (!isStopped) MoveToNextTask(newStatus == TaskStatus.Finished);
    }
}
