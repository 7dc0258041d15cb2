/*
 * Checks how quest files are audited and how stars are counted from thresholds. The first test
 * lays a temporary folder with a faulty quest over the game's content, lets QuestSubject add its
 * findings to a ContentAudit and compares the sentences. The second feeds GetStars with small
 * tables. Neither needs a running mission.
 */
using Halyard.Engine.Content;
using Halyard.Game.Content;
using Halyard.Game.Content.Checking;
using Halyard.Game.Global.Quests.Records;
using Halyard.Game.Mission.Quest;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class QuestFileTests
{
    [Fact]
    public void Each_mistake_of_a_quest_is_told_with_file_and_line()
    {
        var (content, folder) = (ContentFolder.Find(), Directory.CreateTempSubdirectory("halyard-quests-"));
        File.WriteAllText(Path.Combine(folder.CreateSubdirectory("quests/Yard").FullName, "Film.json"), """
            { "titleKey": "Quests", "descriptionKey": "Quests", "start": "Whistle House", "tasks": [
              { "task": "FlyToTask", "at": "Whistle House" },
              { "task": "MoveToTask", "at": "Thistle House", "radiusPointDetect": 0 },
              { "task": "DriveToPointTask", "at": "Whistle House" },
              { "task": "ShowDialogTask", "lines": [{ "who": "Dot", "says": "No such words" },
                { "who": "Dash", "says": "Quests" }] },
              { "task": "SpawnQuestNPCTask", "spawnsNPC": [{ "npcName": "NPC/Tutorial/Plimsoll", "body": "people/boxer1", "at": "Whistle House" }] }],
              "questDependency": ["Yard/Lesson", "Yard/Film"],
              "questSprite": "robots/deep_water" }
            """);
        // This list names only "Yard/Lesson", and as part of a tutorial. That gives rise to two of
        // the faults: nobody offers "Yard/Film", and it depends on a quest that never counts as
        // finished.
        File.WriteAllText(Path.Combine(folder.FullName, "quests/lines.json"),
            """{ "lines": [{ "questLineName": "Quests", "questLineImage": "quest", "isTutorial": true, "questList": ["Yard/Lesson"] }] }""");
        content.AddLayer(folder.FullName);
        var audit = new ContentAudit(content, Catalogue.Load(content));
        new QuestSubject().AddTo(audit);
        // The files are needed only until the audit has run. Deleting them before the assertion
        // leaves nothing behind when that fails.
        folder.Delete(recursive: true);
        // The game's own quests miss their lines, too.
        Assert.Equal(
        [
            "content/quests/Yard/Film.json(1): No line in lines.json lists this quest, so nobody offers it.",
            "content/quests/Yard/Film.json(1): The hero has to drive before any task has put him into a vehicle.",
            "content/quests/Yard/Film.json(2): There is no task \"FlyToTask\".",
            "content/quests/Yard/Film.json(3): Here should be a number from 1.",
            "content/quests/Yard/Film.json(3): There is no place \"Thistle House\".",
            "content/quests/Yard/Film.json(5): There is no text \"No such words\".",
            "content/quests/Yard/Film.json(6): There is no person \"Dash\".",
            "content/quests/Yard/Film.json(7): Nobody of \"NPC/Tutorial/Plimsoll\" has the body \"people/boxer1\".",
            "content/quests/Yard/Film.json(8): \"Yard/Lesson\" belongs to the tutorial, whose quests never count as finished.",
            "content/quests/Yard/Film.json(8): This quest waits for itself, so nobody offers it.",
            "content/quests/Yard/Film.json(9): There is no icon \"robots/deep_water\".",
        ], audit.Faults.Where(fault => fault.Contains("Film.json")));
    }

    /// <summary>
    /// A score has to reach a threshold, a time must not exceed it, and meeting it exactly is
    /// enough. Counting stops at the first miss: with 100 and 50, a score of 70 gets no star
    /// although it passes the second. A time of 40 meets 60 and 45 but not 30, which makes two.
    /// </summary>
    [Theory]
    [InlineData(new[] { 100, 200, 300 }, 250, false, 2)]
    [InlineData(new[] { 100, 200, 300 }, 300, false, 3)]
    [InlineData(new[] { 100, 50 }, 70, false, 0)]
    [InlineData(new[] { 60, 45, 30 }, 40, true, 2)]
    [InlineData(new[] { 60, 45, 30 }, 70, true, 0)]
    public void Stars_count_up_to_the_first_threshold_that_is_missed(int[] thresholds, int score, bool isTime, int stars) => Assert.Equal(stars,
        new StarThresholdContainer([.. thresholds.Select(least => new Threshold(least, RewardContainer.Empty, RewardContainer.Empty))]).GetStars(score, isTime));
}
