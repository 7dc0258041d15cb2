/*
 * Runs arena and NPC waves as quests in a simulated game and checks when a wave, a run and the
 * quest itself come to an end. Each test makes its own yard, begins a quest from JSON-like text
 * and then moves time on in small steps. BeatAll and People, the extension methods at the end,
 * strike down whoever is alive between those steps. The list from Ends has to be fetched before
 * time runs, as it shows whether and how the quest ended.
 */
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop;
using Halyard.Game.Mission.Activity.Arena;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.Player;
using Halyard.Game.Tests.Mission.Hero;

namespace Halyard.Game.Tests.Mission.Quests;

public sealed class WaveTaskTests
{
    private const string Waves = "'waves': ['Wave/Arena/1', 'Wave/Arena/3'], 'spawnPoints': [[9, 0, 30], [-9, 0, 30]], 'maxNpcCount': 2";

    [Fact]
    public void A_wave_ends_once_all_have_come_and_are_beaten_and_the_last_ends_the_run()
    {
        using var yard = Yard.WithQuests();
        yard.Cheat("freeze health on");
        var ends = yard.Ends();
        yard.Begin($"{{ 'task': 'ArenaWaveGeneratorTask', {Waves} }}");
        int beaten = 0;
        // The bound is 1500 steps of 0.1 s, so 150 simulated seconds, and the loop stops sooner
        // once the quest has reported its end.
        for (int i = 0; i < 1500 && ends.Count == 0; i++)
        {
            // Checked before the next blows, so the wave count has had 0.1 s to follow the last
            // ones. The first wave has 5 people and the second 6: with 5 to 10 beaten one wave is
            // complete, with 11 both are.
            Assert.Equal(beaten switch { >= 11 => 2, >= 5 => 1, _ => 0 }, yard.Quests.Helpers.ArenaHelper.GetCompletedWavesCount());
            beaten += yard.BeatAll();
            yard.Run(0.1);
        }
        Assert.Equal((11, 2), (beaten, yard.Find<IPreferenceManager>().LoadValue(Arena.RecordKey, 0)));
        Assert.Equal([true], ends);
        Assert.False(yard.Find<IArenaManager>().IsArenaWavesActive());
    }

    [Fact]
    public void Defeat_ends_a_run_but_not_its_quest()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        yard.Begin($"{{ 'task': 'ArenaWaveGeneratorTask', {Waves} }}");
        yard.Run(0.5);
        yard.Cheat("hero hurt 1000");
        yard.Run(1);
        Assert.Equal((PlayerGameCondition.Dead, false), (yard.Player.PlayerCurrentCondition(), yard.Find<IArenaRunResultView>().IsActive()));
        yard.Run(1);
        Assert.Equal(PlayerGameCondition.Alive, yard.Player.PlayerCurrentCondition());
        Assert.False(yard.Find<IArenaManager>().IsArenaWavesActive());
        Assert.Empty(yard.People());
        Assert.Empty(ends);
        yard.Cheat("quest fail");
    }

    [Fact]
    public void A_run_that_was_given_up_is_not_rated_by_the_next_defeat()
    {
        using var yard = Yard.WithQuests();
        yard.Begin($"{{ 'task': 'ArenaWaveGeneratorTask', {Waves} }}");
        yard.Cheat("quest fail");
        yard.Begin("{ 'task': 'EmptyWaitTask' }");
        yard.Cheat("hero hurt 1000");
        yard.Run(0.2);
        Assert.Null(yard.Quests.CurrentQuest);
        Assert.False(yard.Find<IArenaRunResultView>().IsActive());
    }

    [Fact]
    public void Waves_without_end_go_round_and_the_quest_goes_on_after_the_defeat()
    {
        using var yard = Yard.WithQuests();
        var ends = yard.Ends();
        // The wait of 99 s outlasts the 12 s that run after the defeat, so it is still the current
        // task when the test looks.
        yard.Begin($"{{ 'task': 'NpcWaveGeneratorTask', {Waves} }}, {{ 'task': 'EmptyWaitTask', 'waitTime': 99 }}");
        var wave = yard.Find<INpcGeneratorManager>().Wave;
        yard.Cheat("freeze health on");
        for (int i = 0; i < 2500 && wave.Value < 2; i++)
        {
            yard.BeatAll();
            yard.Run(0.1);
        }
        Assert.Equal((2, 10), (wave.Value, yard.Quests.Helpers.ScoreHelper.Score));
        Assert.Equal(5, yard.Find<INpcGeneratorManager>().GetMaxNPCsInGenerator());
        yard.Cheat("freeze health off");
        yard.Cheat("hero hurt 1000");
        yard.Run(12);
        Assert.Equal("EmptyWaitTask", $"{yard.Quests.CurrentTask}");
        Assert.Empty(ends);
        Assert.Empty(yard.People());
    }
}

file static class Crowd
{
    extension(Yard yard)
    {
        public List<int> People()
        {
            List<int> ids = [];
            var people = yard.Find<INPCManager>();
            people.GetIDsInSphereNonAlloc(default, 200, ids);
            // The sphere search can also yield the dead, who would otherwise be struck and counted
            // again in the next step.
            ids.RemoveAll(id => !people.IsNPCAlive(id));
            return ids;
        }

        public int BeatAll()
        {
            // The list is taken before the blows, so the result is the number of people struck,
            // not of those left.
            var ids = yard.People();
            foreach (int id in ids) yard.Strike(id, 9999, isHero: true);
            return ids.Count;
        }
    }
}
