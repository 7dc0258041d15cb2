/*
 * Loads a folder of quest files into a lookup table and checks how they refer to one another. The
 * constructor does the work in an order that matters: characters, quests, the lines that point at
 * those quests, and last the checks that need both. Mistakes go to the fault list of the file
 * concerned, and loading goes on. Afterwards the other methods only look things up.
 */
using Halyard.Engine.Content;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>All quests, quest lines and characters, read from content/quests.</summary>
public sealed class QuestBook
{
    public const string Folder = "quests";

    /// <summary>
    /// Both lie in the quest folder, so IdsIn has to leave them out, or they would be read as
    /// quests.
    /// </summary>
    private const string LinesFile = "lines", ActorsFile = "actors";

    private readonly Dictionary<string, QuestRecord> allQuests = [];

    /// <param name="faultsOf">Gives the list of mistakes for a file, named by its path below the content folder.</param>
    public QuestBook(ContentFolder content, Func<string, Faults> faultsOf, QuestNames? names = null)
    {
        var (people, lines) = (Open(ActorsFile), Open(LinesFile));
        Actors = [.. people.Value.Fields.Select(entry => new QuestActorSpawn(entry.Name, new(entry.Value, names)))];
        // Has to come before the quests and lines, whose talks name their speakers: while a kind
        // has no names, QuestNames.Check accepts anything.
        names?.Set(NameKind.Person, [TaskDialogLocalizedReplica.Hero, .. Actors.Select(actor => actor.Name)]);
        foreach (string id in IdsIn(content)) allQuests.Add(id, new(id, Open(id)));
        // ReadLine looks up its quests with Find, so the table must be full by now.
        QuestLines = lines.List("lines", ReadLine);
        people.Value.FaultUnread();
        lines.Value.FaultUnread();
        foreach (var quest in allQuests.Values) CheckOffer(quest);

        QuestData Open(string name) => new(DataValue.Read(content.PathOf($"{Folder}/{name}.json"), faultsOf($"{Folder}/{name}.json")), names);
    }

    public IReadOnlyCollection<QuestRecord> Quests => allQuests.Values;

    public IReadOnlyList<QuestLine> QuestLines { get; }

    public IReadOnlyList<QuestActorSpawn> Actors { get; }

    /// <summary>The ids of all quests: the paths of their files.</summary>
    public static IEnumerable<string> IdsIn(ContentFolder content) => content.NamesIn(Folder).Except([LinesFile, ActorsFile]);

    public QuestRecord? Find(string questId) => allQuests.GetValueOrDefault(questId);

    /// <summary>The first line that lists a quest.</summary>
    public QuestLine? LineOf(string questId) => QuestLines.FirstOrDefault(line => line.QuestList.Any(quest => quest.QuestId == questId));

    public bool IsTutorial(string questId) => LineOf(questId) is { IsTutorial: true };

    /// <summary>
    /// Ids without a quest are dropped from the line. The check for endless quests skips the last
    /// one, as nothing comes after it.
    /// </summary>
    private QuestLine ReadLine(QuestData data)
    {
        var line = new QuestLine(data, [.. data.NameList("questList", NameKind.Quest).Select(Find).OfType<QuestRecord>()]);
        if (line is { IsListed: true, IsQuestsRepeatable: false }
            && line.QuestList.SkipLast(1).FirstOrDefault(quest => quest is { IsRepeatable: true, IsManualActivation: false }) is { } endless)
            data.Value.Get("questList").Fault($"\"{endless.QuestId}\" never counts as finished, "
                + $"so the quest list offers nothing after it without \"isQuestsRepeatable\".");
        return line;
    }

    private bool WaitsForItself(QuestRecord quest)
    {
        // Searches the dependencies breadth first. The seen set ends loops that leave this quest
        // out: if A waits for B, B for C and C for B, the search from A meets B twice and returns
        // false, while those from B and C return true.
        Queue<string> ahead = new(quest.QuestDependency);
        HashSet<string> seen = [];
        while (ahead.TryDequeue(out string? id))
        {
            if (id == quest.QuestId) return true;
            if (!seen.Add(id) || Find(id) is not { } before) continue;
            foreach (string next in before.QuestDependency) ahead.Enqueue(next);
        }
        return false;
    }

    private void CheckOffer(QuestRecord quest)
    {
        if (!quest.IsManualActivation && LineOf(quest.QuestId) == null)
            quest.TasksTemplate.Value.Fault($"No line in {LinesFile}.json lists this quest, so nobody offers it.");
        if (WaitsForItself(quest)) quest.TasksTemplate.Value.Get("questDependency").Fault("This quest waits for itself, so nobody offers it.");
        foreach (string id in quest.QuestDependency.Where(IsTutorial))
            quest.TasksTemplate.Value.Get("questDependency").Fault($"\"{id}\" belongs to the tutorial, whose quests never count as finished.");
    }
}
