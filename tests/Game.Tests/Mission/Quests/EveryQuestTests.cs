using Halyard.Engine.Content;
using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>
/// Every quest that the city offers can be begun, lost, begun anew and followed through all its tasks to its reward. Whom and what it brings
/// can be reached, and nothing of it stays behind.
/// </summary>
public sealed class EveryQuestTests(ITestOutputHelper output)
{
    [Fact]
    public void Each_pays_what_the_balance_says()
    {
        var content = ContentFolder.Find();
        var book = new QuestBook(content, file => new(file));
        string[][] table = [.. File.ReadLines(Path.Combine(content.Root, "../balance/tables/quest-rewards.csv")).Select(line => line.Split(','))];
        int Column(string name) => Array.IndexOf(table[0], name);
        string[] columns = ["RewardExp", "Currency/Money", "Currency/Gems", "repeated RewardExp", "repeated money"];
        List<string> faults = [];
        foreach (var row in table.Skip(1))
        {
            // What a service pays, an activity or the story decides.
            if (row[Column("kind")] == "service" || book.Find(row[0]) is not { } quest) continue;
            var stars = quest.StarThresholds;
            var (first, again) = quest.IsStarable ? (stars.CalculateStarsRewardContainer(stars.MaxStars, 0),
                stars.CalculateStarsRewardContainer(stars.MaxStars, stars.MaxStars))
                : (quest.RewardContainers[0], quest.IsRepeatable ? quest.RewardContainers[1] : RewardContainer.Empty);
            int[] pay = [first.RewardExp, Count(first, "Currency/Money"), Count(first, "Currency/Gems"), again.RewardExp, Count(again, "Currency/Money")];
            var wanted = columns.Select(name => int.Parse(row[Column(name)]));
            if (!pay.SequenceEqual(wanted)) faults.Add($"{row[0]} pays {string.Join(' ', pay)}, not {string.Join(' ', wanted)}");
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        static int Count(RewardContainer pay, string item) => pay.Rewards.Where(line => line.RewardName.Name == item).Sum(line => line.Count);
    }

    [Fact]
    public void The_flag_of_a_quest_that_repeats_covers_none_of_another_line()
    {
        var lines = new QuestBook(ContentFolder.Find(), file => new(file)).QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame);
        var flags = lines.SelectMany(line => line.QuestList.Where(quest => quest.StartPoint != null)
            .Select(quest => (Line: line.QuestLineName, quest.QuestId, quest.IsRepeatable, Place: quest.StartPoint! with { Turn = 0 })));
        // Of two in one place only the older can be taken.
        Assert.Empty(flags.GroupBy(flag => flag.Place).Where(flag => flag.DistinctBy(quest => quest.Line).Count() > 1 && flag.Any(quest => quest.IsRepeatable))
            .Select(flag => string.Join(", ", flag.Select(quest => quest.QuestId))));
    }

    [Fact, NeedsCity]
    public void Each_is_lost_begun_anew_and_won_and_leaves_nothing()
    {
        using var yard = Yard.City(30);
        yard.Cheat("freeze health on");
        yard.Cheat("level 20");
        yard.Cheat("give Kick");
        var trial = new QuestTrial(yard, output);
        foreach (var line in yard.Find<IGlobalQuestManager>().Book.QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame))
            // Whoever leaves the city for the arena, the ship or the hill takes the yard with him.
            foreach (var quest in line.QuestList.Where(quest => !TaskKinds.Has<RunGameModeTask>(quest.TasksTemplate))) trial.Play(quest);
        Assert.True(trial.Faults.Count == 0, string.Join('\n', trial.Faults));
    }
}
