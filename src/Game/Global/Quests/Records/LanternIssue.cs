using Halyard.Game.Content;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>
/// The newspaper during one part of the story. The record's name is the key of its headline; "About" before it, that of the news. Its placards hang on
/// the kiosks, as the city's surface "news" with its number.
/// </summary>
[Database("lantern", "Lantern")]
public sealed class LanternIssue : ContentInfo
{
    public required int Number { get; init; }

    /// <summary>Quest after which it comes out; the first one is there from the start.</summary>
    public string After { get; init; } = "";

    public string HeadlineKey => GetName();
    public string NewsKey => "About " + GetName();

    /// <summary>Finds the latest issue that the story has reached.</summary>
    public static LanternIssue Latest(IDatabaseManager database, IGlobalQuestManager quests)
        => database.GetAllInfoByType<LanternIssue>().Where(issue => issue.After == "" || quests.IsQuestFinished(issue.After)).MaxBy(issue => issue.Number)!;
}
