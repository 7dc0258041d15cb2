/*
 * Drives a simulated game through `Yard` and checks the arena: what a run earns, which windows
 * follow it, how spawned waves behave, and the Drydock's bounds and crowd. The scoring tests go
 * through `Fight`, which reports two finished waves by hand instead of playing them, and read the
 * total back with `Rating`. The others steer by held keys, cheats and elapsed time, then look at
 * the world. Every test builds its own `Yard`, so only the first carries state from one to
 * another, through a save folder.
 */
using System.Numerics;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Shop;
using Halyard.Game.Global.Storage;
using Halyard.Game.Mission.Activity.Arena;
using Halyard.Game.Mission.Crowd;
using Halyard.Game.Mission.Hud;
using Halyard.Game.Mission.Moves.Flying;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.Rewards;
using Halyard.Game.Tests.Mission.Hero;
using Halyard.Game.Tests.Mission.Quests;

namespace Halyard.Game.Tests.Mission.Activity;

public sealed class ArenaTests
{
    [Fact]
    public void Two_waves_earn_points_and_the_first_rank_pays_once_before_its_board_is_seen()
    {
        string folder = Directory.CreateTempSubdirectory().FullName;
        // The block disposes this yard before the second one opens the same folder, so the later
        // checks read what was saved, not what is still in memory.
        using (var yard = new Yard(saveFolder: folder))
        {
            var (arena, storage) = (yard.Find<IArenaManager>(), yard.Find<IStorageManager>());
            for (int run = 1; run <= 3; run++) Fight(yard, arena);
            // Each run is worth 53 points: 3 × 53 = 159 here, and the fourth makes 212.
            Assert.Equal((159, 1500), (Rating(arena), storage.Money));

            Fight(yard, arena);
            // `TotalTime` is overwritten with the expected 75 before comparing, which leaves it
            // out of the check; `Fight` never advances the clock by the times it reports.
            Assert.Equal(new(2, 35, 75, 18), arena.GetLastRunRatingResult() with { TotalTime = 75 });
            Assert.Equal((212, 16_500, 45), (Rating(arena), storage.Money, storage.Gems));
            Assert.True(yard.Find<IArenaRunResultView>().IsActive());
        }

        // He quits on the result.
        using (var yard = new Yard(saveFolder: folder))
        {
            var (arena, storage) = (yard.Find<IArenaManager>(), yard.Find<IStorageManager>());
            Assert.Equal((212, 16_500, 2), (Rating(arena), storage.Money, yard.Find<IPreferenceManager>().LoadValue(Arena.RecordKey, 0)));
            // A fifth run leaves the money where it was, so the 15,000 and 45 gems gained with the
            // fourth are not handed out again after loading.
            Fight(yard, arena);
            Assert.Equal(16_500, storage.Money);
            yard.Find<ArenaRunResultUiController>().OkButtonClicked();
            Assert.True(yard.Find<IArenaRankView>().IsActive());
            yard.Find<ArenaRankUIController>().OkButtonClicked();
            yard.Run(0.5);
            // With both windows confirmed, no reward window may follow and the clock must be back
            // at normal speed.
            Assert.Equal((false, 1f), (yard.Find<IGameRewardView>().IsActive(), (float)yard.World.Clock.Scale));
        }
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void A_run_without_a_wave_teaches_nothing()
    {
        using var yard = new Yard();
        var arena = yard.Find<IArenaManager>();
        using (yard.World.Enter())
        {
            arena.BeginArenaWaves();
            arena.FinishArenaWaves();
        }
        // The default passed to `LoadValue` is 0, so the check holds whether the key was never
        // written or was written as zero.
        Assert.Equal((0, 0f), (Rating(arena), yard.Find<IPreferenceManager>().LoadValue("PlayerExperience", 0f)));
    }

    [Fact]
    public void What_a_quest_pays_hides_the_result_of_its_run_until_it_is_taken()
    {
        using var yard = new Yard();
        var (result, reward, displays) = (yard.Find<IArenaRunResultView>(), yard.Find<IGameRewardView>(), yard.Find<ICommonGameView>());
        Fight(yard, yard.Find<IArenaManager>());
        yard.Cheat("reward Item/SmallMedkit 1");
        yard.Run(0.2);
        // The result is judged by whether its "Total" element is active in the tree, since the
        // reward should hide the contents until it is closed.
        Assert.Equal((true, false), (reward.IsActive(), IsRead()));
        yard.In(reward.Close);
        Assert.Equal((true, false), (IsRead(), displays.IsActive()));
        yard.In(result.Close);
        Assert.True(displays.IsActive());

        bool IsRead() => result.GetViewObject()!.FindNamed("Total")!.IsActiveInTree;
    }

    /// <summary>Also of factions that have nothing against the hero: a wave whose people wait to be found would never end.</summary>
    [Fact]
    public void Everybody_in_every_wave_goes_into_the_fight()
    {
        using var yard = new Yard();
        // The hero has to outlast nine seconds of every wave in turn.
        yard.Cheat("freeze health on");
        foreach (var wave in yard.Find<IDatabaseManager>().GetAllInfoByType<SpawnData>().Where(wave => wave.BaseRating > 0))
        {
            yard.Put(-60, 0, 60);
            yard.Cheat("wave " + wave.GetName());
            // Whoever finds his place taken comes a little later.
            yard.Run(9);
            int fighting = 0;
            // A map icon other than `None` is what counts as having joined the fight.
            foreach (var npc in yard.Find<NPCRegistry>())
                if (npc.Controller.CurrentMapIcon != MapIconType.None) fighting++;
            // The wave's name stands on both sides so that a failure tells which wave it was.
            Assert.Equal((wave.GetName(), wave.Blocks.Sum(block => block.Count)), (wave.GetName(), fighting));
            // Leftovers would be counted with the next wave, so they are cleared and given a
            // moment to go.
            yard.In(yard.Find<INpcGeneratorManager>().ClearAllGeneratedNpc);
            yard.Run(0.2);
        }
    }

    [Fact]
    public void Nobody_flies_out_of_the_Drydock_or_is_hurt_by_trying()
    {
        using var yard = Yard.Dock();
        yard.Run(1);
        yard.Hold("Enter", 0.5);
        yard.Cheat("give SteelSuitComplex");
        yard.Hold("2", 0.5);
        yard.Look(0, 60, 0.2);
        for (int i = 0; i < 4; i++)
        {
            yard.Hold("W+Shift", 3);
            yard.Look(90, i == 0 ? -40 : 0, 0.5);
            Assert.Equal((nameof(FlyPlayerActor), 100f), (yard.Actor, yard.Player.GetPlayerHP()));
            // Position is sampled at the end of each of the four flights, after the turn, together
            // with the actor and full health.
            Assert.True(yard.Place is { X: > -21 and < 21, Y: > 5 and < 20, Z: > -34 and < 34 }, $"{yard.Place}");
        }
    }

    [Fact]
    public void Spectators_who_are_beaten_lie_in_their_rows()
    {
        using var yard = Yard.Dock();
        yard.Run(1);
        yard.Hold("Enter", 0.5);
        var (crowd, people) = (yard.Find<PedestrianManager>(), yard.Find<NPCRegistry>());
        // Ids are kept rather than the spectators themselves, because the same id finds each one
        // in `NPCRegistry` once he has been converted. Only those above height 3 are taken, at
        // most eight.
        int[] fans = [.. crowd.Held.ToArray().Where(fan => fan.GetInstancePosition().Y > 3).Take(8).Select(fan => fan.GetInstanceID())];
        // `Assert.All` passes on an empty list, so this keeps the test from succeeding with nobody
        // to hit.
        Assert.NotEmpty(fans);
        yard.In(() =>
        {
            foreach (int fan in fans)
            {
                // The order matters: the crowd gives up the model and status first, the NPC
                // manager takes them over, and only then can the registry find him to be hit for
                // his full health.
                var status = crowd.RemovePedestrianControl(fan, out var model)!;
                yard.Find<INPCManager>().TakeControlAboveBystander(model!, status);
                people.Find(fan)!.Hit(new() { OwnerId = fan, OtherId = yard.Player.GetPlayerID(), Damage = status.MaxHP, HitDir = Vector3.UnitY });
            }
        });
        yard.Run(4);
        Assert.All(fans, fan => Assert.True(people.Find(fan)!.GetInstancePosition().Y > 4, $"{people.Find(fan)!.GetInstancePosition()}"));
    }

    [Fact]
    public void The_crowd_roars_when_somebody_falls()
    {
        using var yard = Yard.Dock();
        yard.Run(1);
        yard.Hold("Enter", 0.5);
        yard.Cheat("spawn NPC/Story/Plimsoll 4");
        yard.Run(0.5);
        // Silence beforehand shows that the roar heard later comes from the fall and not from the
        // arrival.
        Assert.False(IsHeard("arena/"));
        yard.In(() =>
        {
            foreach (var fighter in yard.Find<NPCRegistry>())
                fighter.Hit(new() { OwnerId = fighter.GetInstanceID(), OtherId = yard.Player.GetPlayerID(), Damage = 10_000, HitDir = Vector3.UnitY });
        });
        yard.Run(0.5);
        Assert.True(IsHeard("arena/roar"));

        bool IsHeard(string clip) => yard.World.Sound.Voices.Any(voice => voice.Clip.Name.StartsWith(clip));
    }

    /// <summary>The first wave in 35 seconds, the second in 40.</summary>
    private static void Fight(Yard yard, IArenaManager arena)
    {
        // The previous run leaves its result open, so it is closed before another begins.
        yard.Find<IArenaRunResultView>().Close();
        var waves = yard.Find<IDatabaseManager>();
        ArenaRatingHandler run;
        using (yard.World.Enter()) run = arena.BeginArenaWaves();
        double now = yard.World.Clock.Now;
        // Times are absolute clock readings, so the second wave's 40 seconds are 75 − 35.
        run.OnWaveEnd(waves.GetInfo<SpawnData>("Wave/Arena/1"), now + 35);
        run.OnWaveEnd(waves.GetInfo<SpawnData>("Wave/Arena/2"), now + 75);
        using (yard.World.Enter()) arena.FinishArenaWaves();
    }

    private static int Rating(IArenaManager arena)
    {
        arena.GetRating(out _, out int rating);
        return rating;
    }
}
