using Halyard.Game.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Map;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>A quest line: quests in the order of play. A story that goes on in another location has a line for each, of the same name.</summary>
public sealed class QuestLine(QuestData data, IReadOnlyList<QuestRecord> questList)
{
    /// <summary>Name of the line, which is also the key of its title.</summary>
    public string QuestLineName { get; } = data.Name("questLineName", NameKind.Text);

    public string QuestLineImage { get; } = data.Name("questLineImage", NameKind.Icon);

    public MapIconType MapIcon { get; } = data.Choice("mapIcon", MapIconType.StartQuestPoint);

    public string GameMode { get; } = data.Name("gameModeType", NameKind.GameMode, GameModeType.GlobalGame);

    /// <summary>Where the city offers the next quest of a line that is played elsewhere.</summary>
    public QuestPoint? WayThere { get; } = data.FindPoint("wayThere");

    /// <summary>Whether the quest list offers all its quests, not only the first unfinished one.</summary>
    public bool IsQuestsRepeatable { get; } = data.Flag("isQuestsRepeatable");

    /// <summary>Items that the hero owns and has equipped after the tutorial, even if he skipped it.</summary>
    public IReadOnlyList<Reward> Belongings { get; } = data.Rewards("belongings");

    /// <summary>The talk in the city for a player who has skipped it.</summary>
    public IReadOnlyList<TaskDialogLocalizedReplica> AfterSkip { get; } = data.List("afterSkip", line => new TaskDialogLocalizedReplica(line));

    /// <summary>Whether its quests are never recorded as finished.</summary>
    public bool IsTutorial { get; } = data.Flag("isTutorial");

    /// <summary>Whether the quest list shows it.</summary>
    public bool IsListed { get; } = data.Flag("isListed", !data.Flag("isTutorial"));

    /// <summary>Whether the quest list shows it only once it can be played, since it tells how the story ends.</summary>
    public bool IsSecret { get; } = data.Flag("isSecret");

    public IReadOnlyList<QuestRecord> QuestList => questList;

    public string IconOf(QuestRecord quest) => quest.QuestSprite ?? QuestLineImage;

    public MapIconType MapIconOf(QuestRecord quest) => quest.MapIconType == MapIconType.None ? MapIcon : quest.MapIconType;

    /// <summary>The quests that may start now: the first unfinished ordinary one, repeatable ones before it, and manually activated ones.</summary>
    public IEnumerable<QuestRecord> GetOpenQuests(IQuestStatus status, Predicate<string> isActivatedManually)
    {
        foreach (var quest in questList)
        {
            if (quest.IsOver(status)) continue;
            bool isActivated = isActivatedManually(quest.QuestId);
            if (isActivated || quest.IsAllDependenciesAreEliminated(status)) yield return quest;
            if (!isActivated && !quest.IsRepeatable && !quest.IsManualActivation) yield break;
        }
    }
}
