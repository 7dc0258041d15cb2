using System.Collections.Frozen;
using Halyard.Game.Global.Quests.Records;

namespace Halyard.Game.Mission.Quest.Tasks;

/// <summary>Creates the tasks of a quest's file.</summary>
internal static class TaskKinds
{
    /// <summary>Where a task names its successor, this completes the quest.</summary>
    public const string End = "End";

    private static readonly FrozenDictionary<string, Type> Kinds = typeof(AbstractTask).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(AbstractTask)) && !type.IsAbstract).ToFrozenDictionary(type => type.Name);

    public static IEnumerable<Type> All => Kinds.Values;

    /// <summary>Creates a quest's tasks, but for those that are switched off, and those of unknown kinds, which the content check reports.</summary>
    public static List<AbstractTask> Read(QuestData quest)
    {
        quest.Names?.Set(NameKind.Step, [End, .. quest.List("tasks", task => task.Flag("isActive", true) ? task.Value.Text("name", End) : End)]);
        return [.. quest.List("tasks", Make).OfType<AbstractTask>()];
    }

    /// <summary>Whether one of the quest's tasks is of a kind.</summary>
    public static bool Has<TTask>(QuestData quest)
        => quest.List("tasks", task => Kinds.GetValueOrDefault(task.Value.Text("task", ""))).Any(type => type?.IsAssignableTo(typeof(TTask)) == true);

    /// <summary>Reads the tasks for the sake of their mistakes, and tells every field of the file that nobody asked for.</summary>
    public static void Check(QuestData quest)
    {
        quest.Value.Get("tasks");
        var tasks = Read(quest);
        int drive = tasks.FindIndex(task => task is DriveToPointTask);
        // On foot it goes back to the task before it, for ever.
        if (drive >= 0 && !tasks.Take(drive).Any(task => task is ISeatTask or TransformationInVehicleTask))
            quest.Value.Get("tasks").Fault("The hero has to drive before any task has put him into a vehicle.");
        foreach (var same in tasks.GroupBy(task => task.Name).Where(same => same.Key != "" && (same.Count() > 1 || same.Key == End)))
            quest.Value.Get("tasks").Fault($"The name \"{same.Key}\" is taken.");
        quest.Value.FaultUnread();
    }

    private static AbstractTask? Make(QuestData data)
    {
        var kind = data.Value.Get("task");
        if (Kinds.TryGetValue(kind.Text(), out var type))
            return (AbstractTask)Activator.CreateInstance(type, data)! is var task && data.Flag("isActive", true) ? task : null;
        if (kind.IsText) kind.Fault($"There is no task \"{kind.Text()}\".");
        data.Value.Ignore();
        return null;
    }
}
