using System.Numerics;
using Halyard.Game.Mission.Quest.Tasks;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

/// <summary>Quests in which others drive through the traffic of the city.</summary>
public sealed class StreetQuestTests
{
    [Fact, NeedsCity]
    public void A_cab_is_tailed_to_its_end_and_four_rivals_race_a_lap()
    {
        using var yard = Yard.City(30);
        yard.Cheat("freeze health on");
        var ends = yard.Ends();
        // The driver of the test can't overtake, and one slow van would cut him off.
        yard.Cheat("traffic off");
        yard.Cheat("quest start Vehicle/VehicleSpying_1");
        yard.Skip<GetIntoSpawnedCarTask>();
        yard.Act("go mark 20");
        yard.Tap("E");
        while (yard.Quests.CurrentTask is GetIntoSpawnedCarTask) yard.Frame();
        var cab = yard.Quests.Helpers.VehicleHelper.Vehicles[^1];
        yard.Act("go quarry 240");
        Assert.IsType<DrawUpTask>(yard.Quests.CurrentTask);
        yard.Skip<AbstractTask>();
        Assert.Equal([true], ends);
        yard.Run(1);
        yard.Tap("Escape");

        yard.Cheat("traffic on");
        yard.Cheat("quest start Race/1");
        yard.Skip<RaceTask>();
        var rivals = yard.Quests.Helpers.VehicleHelper.Vehicles.Skip(1).ToArray();
        Assert.Equal(4, rivals.Length);
        var start = rivals.Select(rival => rival.CurrentPosition).ToArray();
        yard.Run(35);
        Assert.All(rivals.Zip(start),
            rival => Assert.True(Vector3.Distance(rival.First.CurrentPosition, rival.Second) > 50, $"stands at {rival.First.CurrentPosition}"));
        yard.Run(40);
        Assert.All(rivals, rival => Assert.False(rival.IsGone));
        yard.Cheat("quest fail");
    }
}

file static class Talks
{
    /// <summary>Leaves out the talk before a task, or at the end of a quest.</summary>
    public static void Skip<T>(this Yard yard)
    {
        for (int i = 0; i < 20 && yard.Quests.CurrentTask is { } task && (typeof(T) == typeof(AbstractTask) || task is not T); i++)
        {
            yard.Run(0.5);
            if (yard.IsPaused) yard.SkipTalk();
        }
    }
}
