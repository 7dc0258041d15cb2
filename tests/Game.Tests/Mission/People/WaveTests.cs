/*
 * Tests groups of people: the variety of their bodies, the waves of the generator, and a long
 * fight among blocks. The wave tests share one order: listeners first where they are needed, then
 * spawn points, cap and blocks, then Activate, after which Ring.Until drives the frames and its
 * callback does the killing. The fight runs in Soak, which checks each fighter after each frame
 * and returns the damage dealt, so that a slow and a fast frame rate can be compared.
 */
using System.Diagnostics;
using System.Numerics;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.NPC.Generators;
using Halyard.Game.Mission.NPC.Looks;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Tests.Mission.People;

public sealed class WaveTests(ITestOutputHelper output)
{
    /// <summary>HALYARD_SOAK asks for the whole five minutes.</summary>
    private static int SoakSeconds => Environment.GetEnvironmentVariable("HALYARD_SOAK") == null ? 25 : 300;

    [Fact]
    public void Three_of_a_gang_have_three_bodies()
    {
        using var ring = new Ring();
        for (int group = 0; group < 6; group++)
        {
            // The query is lazy, so the three are spawned while the next line counts them. Going
            // through it a second time would spawn three more.
            var gulls = Enumerable.Range(0, 3).Select(i => ring.Spawn("NPC/Tutorial/RoofGull", 20 + i, (group * 20) - 50, NPCBehaviourType.Frozen));
            Assert.Equal(3, gulls.Select(gull => NPCModels.BodyOf(gull.Status)).Distinct().Count());
        }
    }

    [Fact]
    public void A_wave_keeps_to_its_cap_and_tells_its_end_once()
    {
        using var ring = new Ring();
        var generator = ring.Yard.Find<INpcGeneratorManager>();
        var (completions, left, met) = (0, new List<int>(), new HashSet<NPCContainer>());
        // Both listeners are in place before Activate, so no notice can be missed.
        generator.AddListener<NpcGeneratorIsCompleted>(_ => completions++, EventContextType.Scene);
        generator.AddListener<NpcDied>(death => left.Add(death.CurrentCountNpcs), EventContextType.Scene);
        ring.Do(() => generator.SetSpawnPosition([Point(-3), Point(3)]));
        generator.MaxNpcCount = 3;
        generator.SetGenerator(new SpawnData { Blocks = [new(6, new(Ring.Gull)), new(4, new("NPC/StreetGangster2"))], IsRandom = true,
            DefaultHp = 40 });
        generator.Activate();

        // Nobody is killed in the first 3 s, which gives the wave time to fill up to its cap.
        // Otherwise the highest count might never reach 3.
        var (most, killAt) = (0, ring.Now + 3);
        ring.Until(() => left.Count == 10, 40, () =>
        {
            // Those met earlier who still live. Each newcomer is added below, so two who appear in
            // the same frame are also checked for standing at least 1 apart.
            var living = met.Where(npc => !npc.Status.IsDead).ToList();
            foreach (var npc in ring.Registry)
            {
                if (!met.Add(npc)) continue;
                Assert.Equal(40, npc.Status.CurrentHP);
                Assert.DoesNotContain(living, other => Vector3.Distance(Ring.PlaceOf(other), Ring.PlaceOf(npc)) < 1);
                living.Add(npc);
            }

            most = Math.Max(most, living.Count);
            // From here on at most one dies per second, which leaves time for the next to come in.
            if (ring.Now < killAt || living.Count == 0) return;
            killAt = ring.Now + 1;
            living[0].Hit(new() { OwnerId = living[0].Id, OtherId = ring.HeroId, Damage = 100, DamageType = DamageType.Bullet,
                HitDir = Vector3.UnitZ });
        });
        // One more second, in which a second notice of the end or a surplus death would show up in
        // the counts.
        ring.Run(1);
        Assert.Equal((10, 3, 1), (met.Count, most, completions));
        // The count in each notice includes those who have not yet come in: the first death
        // reports 9 although no more than 3 are present at once.
        Assert.Equal([9, 8, 7, 6, 5, 4, 3, 2, 1, 0], left);
    }

    [Fact]
    public void Those_of_a_wave_who_are_taken_away_unbeaten_come_again()
    {
        using var ring = new Ring();
        var generator = ring.Yard.Find<INpcGeneratorManager>();
        var left = new List<int>();
        generator.AddListener<NpcDied>(death => left.Add(death.CurrentCountNpcs), EventContextType.Scene);
        ring.Do(() => generator.SetSpawnPosition([Point(-3), Point(3)]));
        generator.MaxNpcCount = 2;
        generator.SetGenerator(new SpawnData { Blocks = [new(3, new(Ring.Gull))] });
        generator.Activate();
        // Both places under the cap are filled before the removal, so that there is somebody to
        // take away.
        ring.Until(() => ring.Registry.Count == 2, 2);

        // As when the hero wakes at the hospital.
        ring.Do(ring.People.RemoveAllNotQuestActorNPC);
        ring.Until(() => left.Count == 3, 15, () =>
        {
            foreach (var npc in ring.Registry)
                if (!npc.Status.IsDead) npc.Hit(new() { OwnerId = npc.Id, OtherId = ring.HeroId, Damage = 500, HitDir = Vector3.UnitZ });
        });
        // Three notices from 2 down to 0 mean that the removal neither counted as a death nor used
        // up any of the three.
        Assert.Equal([2, 1, 0], left);
    }

    [Fact]
    public void Those_whom_the_hero_has_left_far_behind_come_in_again_near_him()
    {
        using var ring = new Ring();
        var generator = ring.Yard.Find<INpcGeneratorManager>();
        // One point is 10 from the hero's first place and the other 15 from his second. After his
        // move the first lies 80 behind him.
        ring.Do(() => generator.SetSpawnPosition([new(Ring.At(0, 0, 40), Quaternion.Identity), new(Ring.At(0, 0, -25), Quaternion.Identity)]));
        ring.PutHero(0, 50);
        generator.SetGenerator(new SpawnData { Blocks = [new(2, new("NPC/Undead/Runner"))] });
        generator.Activate();
        ring.Until(() => ring.Registry.Count == 2, 2);
        ring.PutHero(0, -40);
        ring.Until(() => CountNear() == 2, 40);

        // Counts those within 4 of the hero, height left out. The wait ends only when both are
        // that near at the same time.
        int CountNear()
        {
            int near = 0;
            foreach (var npc in ring.Registry)
                if (ring.DistanceOf(npc) < 4) near++;
            return near;
        }
    }

    [Fact]
    public void Twenty_fight_among_blocks_without_sticking_or_sinking_and_alike_at_any_frame_rate()
    {
        // How a single fight of twenty goes hangs on every blow.
        float[] sides = [-12, 0, 12];
        // The slow runs come first, and three fights are summed for each rate to even out chance.
        // A slow total of 1000 allows a fast one from 750 to 1250.
        double slow = sides.Sum(side => Soak(30, side)), fast = sides.Sum(side => Soak(144, side));
        Assert.Equal(slow, fast, slow * 0.25);
    }

    private static Standpoint Point(float x) => new(Ring.At(x, 0, 40), Quaternion.Identity);

    /// <summary>Gives the damage that was dealt. Whoever falls is replaced.</summary>
    private double Soak(int framesPerSecond, float side)
    {
        // Even places come from the west and odd ones from the east. The number of kinds is even,
        // so a kind keeps its side when the list starts over; an odd number would mix the sides.
        string[] kinds =
        [
            Ring.Gull, Ring.Constable, "NPC/StreetGangster2", "NPC/PoliceSMG", "NPC/StreetGangster3", "NPC/Police/Shotgun", "NPC/Undead/Walker",
            "NPC/PoliceSwat1", "NPC/Undead/Runner", "NPC/Soldier1",
        ];
        using var ring = new Ring(framesPerSecond, width: 90);
        ring.Cheat("freeze health on");
        // Three rows of three blocks stand on the floor, 12 from centre to centre, in varying
        // sizes. Block 5 is at x 12 and z 6, 4 wide and 3 deep.
        for (int i = 0; i < 9; i++) ring.Build(new(i % 3 * 12 - 12, 1.5f, i / 3 * 12 - 6), new(3 + i % 4, 3, 5 - i % 3));
        ring.PutHero(side, -25);
        NPCContainer Spawn(int i) => ring.Spawn(kinds[i % kinds.Length], i % 2 == 0 ? -20 : 20, i - 8);
        var fighters = Enumerable.Range(0, 20).Select(Spawn).ToArray();
        // For each fighter, where and when he last got on; the loop below moves this forward.
        var progress = fighters.Select(npc => (Place: Ring.PlaceOf(npc), Time: ring.Now)).ToArray();
        var (damage, bytes, times) = (0.0, new List<long>(), new List<double>());
        for (double end = ring.Now + SoakSeconds; ring.Now < end;)
        {
            // Only the frame itself lies between the two readings, so what the checks below
            // allocate is not counted.
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            ring.Yard.Frame();
            bytes.Add(GC.GetAllocatedBytesForCurrentThread() - before);
            times.Add(Stopwatch.GetElapsedTime(start).TotalMilliseconds);
            for (int i = 0; i < fighters.Length; i++)
            {
                // A dead fighter counts with his full health, and his successor takes over the
                // slot. With a full health of 100, one death and a successor down to 60 make 100 +
                // 40 = 140 once the living are added after the loop.
                if (fighters[i].Status.IsDead) (damage, fighters[i]) = (damage + fighters[i].Status.MaxHP, Spawn(i));
                var (npc, place) = (fighters[i], Ring.PlaceOf(fighters[i]));
                Assert.True(place.Y > -0.3f, $"{npc.Info} is under the ground at {place}.");
                bool wantsOn = npc.CurrentState == NPCState.Smart && npc.Controller.GetMovementPoint() != null && !npc.Controller.EndOfPathReached();
                // The clock starts anew for whoever has nowhere to go or is more than 0.7 from his
                // last mark. Slow walking gets there in the end, but trembling on the spot does
                // not.
                if (!wantsOn || Vector3.Distance(place, progress[i].Place) > 0.7f) progress[i] = (place, ring.Now);
                Assert.True(ring.Now - progress[i].Time < 5,
                    $"{npc.Info} is stuck in {Ring.StateOf(npc)} at {place} on his way to {npc.Controller.GetMovementPoint()}.");
            }
        }

        damage += fighters.Sum(npc => npc.Status.MaxHP - npc.Status.CurrentHP);
        // The median is over all frames, but the mean takes only the later half in order of time,
        // which leaves out the warming up.
        var (median, mean) = (bytes.Order().ElementAt(bytes.Count / 2), bytes.Skip(bytes.Count / 2).Average());
        output.WriteLine($"{framesPerSecond} frames: {damage:0} damage; a frame takes {times.Order().ElementAt(times.Count / 2):0.00} ms "
            + $"(mean {times.Average():0.00}) and {median} bytes (mean {mean:0})");
        // Code that is not optimised yet allocates, so the slow run, which comes first, is not held to it.
        if (framesPerSecond > 60) Assert.InRange(mean, 0, 2048);
        return damage;
    }
}
