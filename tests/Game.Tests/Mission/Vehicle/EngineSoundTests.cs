/*
 * Drives vehicles on a test track and checks the engine's sounds by reading the voices of the
 * world's sound. A test makes its own Track, seats the driver with Drive or hangs loops on bare
 * objects, then lets time run through the yard while keys are held. What is compared is either the
 * set of audible clip names, which Heard gathers, or the number of different Start values, so that
 * a voice seen in many frames counts once.
 */
using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Sound;
using Halyard.Game.Mission.Vehicle.Actors;

namespace Halyard.Game.Tests.Mission.Vehicle;

/// <summary>What a driver hears of his engine, from the first turn to full speed.</summary>
public sealed class EngineSoundTests
{
    private const string Rotor = "Helicopter/Blades";

    [Fact]
    public void A_helicopter_whistles_before_its_rotor_carries_and_cracks_as_it_climbs()
    {
        using var track = new Track();
        track.Drive<HelicopterPlayerActor>("Vehicle/Special/Helicopter", Track.Start);
        track.Yard.Run(0.5);
        Assert.Contains("helicopter/turbine", Heard(track, "helicopter/"));
        track.Yard.Run(4);
        // The load loop may or may not be audible at this moment, so it is taken out before the
        // exact comparison.
        Assert.Equal(["helicopter/blades", "helicopter/turbine"], Heard(track, "helicopter/").Except(["helicopter/load"]));
        track.Yard.Hold("Space", 3);
        Assert.Contains("helicopter/load", Heard(track, "helicopter/"));
        track.Yard.Hold("W", 5);
        Assert.Contains("helicopter/air", Heard(track, "helicopter/"));
    }

    /// <summary>More rotors come closer side by side than there are channels for, and each asks again for what it lacks.</summary>
    [Fact]
    public void Of_too_many_loops_the_nearest_play_through_and_only_a_clearly_nearer_one_takes_over()
    {
        using var track = new Track();
        var (yard, sound) = (track.Yard, track.Yard.Find<ISoundManager>());
        // The limit comes from the clip's own category, so the test still has four rotors too many
        // when that setting changes.
        int limit = yard.World.Sound.Library.Find(Rotor)!.Category.Limit;
        Transform[] rotors = [];
        track.Do(() => rotors = [.. Enumerable.Range(0, limit + 4).Select(i => yard.World.Scenes.Kept.AddObject($"Rotor {i}").Transform)]);
        int[] loops = [.. rotors.Select(_ => -1)];
        var starts = new HashSet<long>();
        float way = 100;
        int overhead = -1;
        // The sine moves each rotor by at most 1, so none is ever more than 2 nearer than another.
        // Their order keeps changing, yet no new voice may start beyond the first ones.
        yard.Run(3, Fly);
        Assert.Equal(limit, starts.Count);
        // Picks a rotor that was left silent. From now on Fly holds it 20 above the listener,
        // clearly nearer than the rest, and exactly one more start is expected.
        overhead = Array.FindIndex(loops, loop => !sound.IsPlaying(loop));
        yard.Run(0.5, Fly);
        Assert.Equal((true, limit + 1), (sound.IsPlaying(loops[overhead]), starts.Count));

        void Fly()
        {
            way -= 0.2f;
            for (int i = 0; i < rotors.Length; i++)
            {
                // Now this one is a little ahead, now that one.
                rotors[i].Position = yard.Place + (i == overhead ? new(0, 20, 0) : new Vector3(0, 0, way + MathF.Sin(way + i)));
                // The handles begin at -1, which counts as not playing, so the first call asks for
                // every rotor and later calls only for the silent ones.
                if (!sound.IsPlaying(loops[i])) loops[i] = sound.Play(Rotor, rotors[i], 0);
            }
            starts.UnionWith(yard.World.Sound.Voices.Where(voice => voice.Clip.Name == "helicopter/blades").Select(voice => voice.Start));
        }
    }

    [Theory]
    [InlineData(Track.Saloon, 4)]
    [InlineData(Track.Bicycle, 0)]
    public void Every_change_of_gear_is_heard_but_on_a_bicycle(string key, int shifts)
    {
        using var track = new Track();
        track.Drive(key);
        track.Yard.Press("W");
        var heard = new HashSet<long>();
        track.Yard.Run(12, () => heard.UnionWith(track.Yard.World.Sound.Voices.Where(voice => voice.Clip.Name.StartsWith("car/shift")).Select(voice => voice.Start)));
        Assert.Equal(shifts, heard.Count);
    }

    [Fact]
    public void Scraping_is_heard_for_as_long_as_the_car_slides_along_a_wall()
    {
        using var track = new Track();
        // The wall's near face is 1.5 to the side of the start, and a yaw of 12 sends the car into
        // it at a shallow angle.
        track.Yard.Build(Track.Start + new Vector3(2, 1, 20), new(1, 2, 40));
        track.Drive(Track.Saloon, yaw: 12);
        track.Launch(50);
        track.Yard.Run(0.7);
        Assert.Equal(["car/scrape"], Heard(track, "car/scrape"));
        track.Yard.Hold("W+A", 3);
        Assert.Empty(Heard(track, "car/scrape"));
    }

    /// <summary>
    /// Silent voices are left out, and sorting makes the result independent of the order in which
    /// the voices are kept.
    /// </summary>
    private static string[] Heard(Track track, string start)
        => [.. track.Yard.World.Sound.Voices.Where(voice => voice.Gain > 0).Select(voice => voice.Clip.Name).Where(clip => clip.StartsWith(start)).Distinct().Order()];
}
