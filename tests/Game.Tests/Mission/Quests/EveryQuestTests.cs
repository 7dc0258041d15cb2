using Halyard.Game.Global.GameMode;
using Halyard.Game.Global.Quests;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Every quest that the city offers without a question can be begun, begun anew, lost and won, and leaves nothing of its own behind.</summary>
public sealed class EveryQuestTests
{
    [Fact, NeedsCity]
    public void Begins_and_ends_in_each_way()
    {
        using var yard = Yard.City(30);
        yard.Cheat("freeze health on");
        yard.Cheat("level 20");
        List<string> faults = [];
        var book = yard.Find<IGlobalQuestManager>().Book;
        foreach (var quest in book.QuestLines.Where(line => line.GameMode == GameModeType.GlobalGame).SelectMany(line => line.QuestList)
            .Where(quest => quest is { ConfirmReplica: null, AvailableArchetypes.Count: 0 }))
        {
            foreach (string way in (string[])["restart", "fail", "complete"])
            {
                if (yard.Quests.CurrentQuest == null) yard.In(() => yard.Quests.StartQuest(quest));
                Settle(0.7);
                if (yard.Quests.CurrentQuest != quest) faults.Add($"{quest.QuestId} did not begin before \"{way}\"");
                yard.Cheat("quest " + way);
                Settle(way == "restart" ? 2.5 : 0.5);
                if (way == "restart") continue;
                var helpers = yard.Quests.Helpers;
                if (yard.Quests.CurrentQuest != null || helpers.NpcHelper.People.Count + helpers.VehicleHelper.Vehicles.Count + helpers.CustomPrefabHelper.Pickups.Count > 0)
                    faults.Add($"{quest.QuestId} has left something after \"{way}\"");
            }
        }
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // Talks, stars and rewards are passed over.
        void Settle(double seconds)
        {
            for (double end = yard.World.Clock.UnscaledNow + seconds; yard.World.Clock.UnscaledNow < end || yard.IsPaused && yard.World.Clock.UnscaledNow < end + 8;)
            {
                yard.Run(0.3);
                if (yard.IsPaused) yard.Tap("Escape");
            }
        }
    }
}
