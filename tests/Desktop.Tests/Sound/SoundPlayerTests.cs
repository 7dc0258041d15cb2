/*
 * Runs the real sound player against a device that renders into memory and judges the samples that
 * come out. Each test builds a Stage, adds sources, waits until the first non-zero sample shows
 * that decoding is done, and then listens for a fixed time. Checks use ratios of loudness or
 * steepness where they can, so they don't hang on how loud a recording is. Disposing the Stage
 * also compares the number of logged errors with the expected one.
 */
using Halyard.Desktop.Sound;
using Halyard.Engine.Sound;

namespace Halyard.Desktop.Tests.Sound;

[Collection<Undisturbed>]
public sealed class SoundPlayerTests
{
    [Fact]
    public void A_source_is_heard_from_its_side_and_softer_from_afar()
    {
        using var stage = new Stage();
        var fire = stage.Add("Environment/Fire");
        (fire.Near, fire.Far) = (2, 1000);
        fire.Transform.Position = new(-4, 0, 0);
        fire.Play();
        stage.WaitForSound();
        stage.Listen(0.2);
        // Both recordings start from the beginning of the clip, so the two levels differ by
        // distance and not by what the fire happens to be doing.
        fire.Seconds = 0;
        float[] close = stage.Listen(2);
        fire.Transform.Position = new(-40, 0, 0);
        fire.Seconds = 0;
        stage.Listen(0.1);
        fire.Seconds = 0;
        float[] far = stage.Listen(2);

        Assert.True(Stage.Level(close, 0) > 3 * Stage.Level(close, 1));
        // Loudness falls as Near / distance: 2 / 4 = 0.5 close by and 2 / 40 = 0.05 from afar, a
        // ratio of 10.
        Assert.InRange(Stage.Level(close, 0) / Stage.Level(far, 0), 9, 11.5);
    }

    [Fact]
    public void A_hall_answers_and_water_swallows_the_high_tones_of_the_world_but_not_of_the_music()
    {
        using var stage = new Stage();
        var shot = stage.Add("Attack/MachinePistol/Normal");
        shot.SpatialBlend = 0;
        shot.Play();
        stage.WaitForSound();
        double Tail(Acoustics acoustics)
        {
            stage.World.Sound.Acoustics = acoustics;
            // Three seconds let the echo of the earlier shot die away under the new acoustics, or
            // it would be counted in this tail.
            stage.Listen(3);
            shot.Play();
            // The shot itself is over after this, so whatever the next half second holds is the
            // hall's answer.
            stage.Listen(shot.Clip!.Seconds + 0.1);
            return Stage.Level(stage.Listen(0.5), 0);
        }
        Assert.InRange(Tail(Acoustics.Open), 0, 0.00001);
        Assert.True(Tail(new(0.5f, 3, 1, Tone.Open)) > 0.0001);

        double Steepness(string name, Acoustics acoustics)
        {
            var source = stage.Add(name);
            source.SpatialBlend = 0;
            stage.World.Sound.Acoustics = acoustics;
            stage.Listen(3);
            source.Play();
            stage.WaitForSound();
            float[] heard = stage.Listen(1);
            source.Stop();
            // Both values scale with volume, so the quotient measures how much high tone there is:
            // at equal level, a tone of twice the frequency takes steps about twice as steep.
            return Stage.Steepest(heard, 0) / Stage.Level(heard, 0);
        }
        var water = new Acoustics(0, 1, 0.7f, new(1, 0.01f));
        Assert.True(Steepness("Attack/Thrower/Freeze", water) < 0.5 * Steepness("Attack/Thrower/Freeze", Acoustics.Open));
        Assert.InRange(Steepness("Music/Chase", water) / Steepness("Music/Chase", Acoustics.Open), 0.8, 1.25);
    }

    [Fact]
    public void Music_streams_over_its_seam_and_two_tracks_stay_in_step()
    {
        using var stage = new Stage();
        var first = stage.Add("Music/Chase");
        var second = stage.Add("Music/Chase");
        // Just before the seam.
        first.Seconds = second.Seconds = first.Clip!.Seconds - 1;
        first.Play();
        second.Play();
        stage.WaitForSound();
        // Playback starts about a second before the end, so these two seconds hold the seam near
        // their middle.
        float[] both = stage.Listen(2);

        // The same track twice in step is twice as loud; a few milliseconds apart it would be 3 dB less.
        second.Stop();
        first.Seconds = first.Clip.Seconds - 1 + 0.02;
        stage.WaitForSound();
        float[] one = stage.Listen(2);
        Assert.InRange(Stage.Level(both, 0) / Stage.Level(one, 0), 1.9, 2.1);
        // A tenth of a second is 4800 samples for each side, 9600 in all, so even a short dropout
        // at the seam empties one window enough to fail.
        for (int tenth = 0; tenth < 20; tenth++)
            Assert.True(Stage.Level(both[(tenth * 9600)..((tenth + 1) * 9600)], 0) > 0.001, $"There is a gap after {tenth / 10.0} s.");
    }

    /// <summary>At this place the decoder's own way into the middle of a clip does not return, and all music falls silent.</summary>
    [Fact]
    public void A_long_sound_begins_anywhere()
    {
        using var stage = new Stage();
        var water = stage.Add("Ambient/Underwater");
        water.Seconds = 549867.5 / SoundClip.Rate;
        water.Play();
        stage.WaitForSound();
        Assert.True(Stage.Level(stage.Listen(0.5), 0) > 0);
        // The start is at about 11.46 s, so the position must have moved on with the half second
        // that was heard, not stayed put or jumped back to the beginning.
        Assert.InRange(water.Seconds, 11.5, 13);
    }

    [Theory]
    [InlineData("Ambient/Underwater", 549867)]
    [InlineData("Music/Chase", 1000)]
    [InlineData("Music/Chase", 1234567)]
    [InlineData("Music/MenuMusic", 5561000)]
    [InlineData("Talk/Dot", 700001)]
    public void A_sound_that_begins_in_its_middle_goes_on_as_from_its_beginning(string name, long start)
    {
        using var stage = new Stage();
        var clip = stage.World.Sound.Library.Find(name)!.Clips[0];
        using SoundClipReader through = new(clip), late = new(clip);
        // The straight reading runs 4800 samples past the start, so its tail covers the same
        // stretch that the late reader delivers.
        float[] expected = new float[(start + 4800) * through.Channels], heard = new float[4800 * late.Channels];
        through.Read(expected, loops: true);
        late.Seek(start, new float[10000]);
        late.Read(heard, loops: true);

        // It comes up within 5 ms.
        int rise = 240 * late.Channels;
        Assert.Equal(0, heard[0]);
        // The rise is left out and the rest must match exactly: in stereo, the last 9600 - 480 =
        // 9120 values of both.
        Assert.Equal(expected[^(heard.Length - rise)..], heard[rise..]);
    }

    [Fact]
    public void A_long_sound_after_another_one_loses_nothing_of_its_beginning()
    {
        float[] first = Hear(isFirst: true), second = Hear(isFirst: false);
        float[] difference = [.. first.Zip(second, (one, other) => one - other)];
        // Equal recordings cancel to nothing, while lost or shifted samples leave a difference
        // about as loud as the sound itself.
        Assert.InRange(Stage.Level(difference, 0) / Stage.Level(first, 0), 0, 0.05);

        static float[] Hear(bool isFirst)
        {
            using var stage = new Stage();
            if (!isFirst)
            {
                var other = stage.Add("Talk/Hero");
                other.Play();
                stage.WaitForSound();
                other.Stop();
                // The other sound has to fade out completely, because WaitForSound returns at the
                // first non-zero sample and would take a remnant for the new sound.
                stage.Listen(0.2);
            }
            var dot = stage.Add("Talk/Dot");
            dot.Seconds = 2;
            dot.Play();
            stage.WaitForSound();
            return stage.Listen(0.5);
        }
    }

    [Fact]
    public void A_heap_of_crashes_stays_below_full_scale_and_a_single_one_keeps_its_force()
    {
        using var stage = new Stage();
        var takes = stage.World.Sound.Library.Find("Hit/Car/Hard")!.Clips;
        var sources = takes.Select(_ => stage.Add("Hit/Car/Hard")).ToArray();
        for (int i = 0; i < takes.Count; i++) sources[i].Clip = takes[i];
        // This first round only gets every take decoded, so that the measured rounds start all
        // their crashes together.
        foreach (var source in sources) source.Play();
        stage.WaitForSound();
        stage.Listen(2.5);
        float Loudest(int crashes)
        {
            foreach (var source in sources[..crashes]) source.Play();
            return stage.Listen(2.5).Max(MathF.Abs);
        }
        Assert.InRange(Loudest(1), 0.45f, 0.95f);
        // The takes added together may not reach full scale at 1, yet the lower bound fails if the
        // whole mix is pressed down too far.
        Assert.InRange(Loudest(takes.Count), 0.6f, 0.99f);
    }

    [Fact]
    public void When_voices_run_out_the_unimportant_go()
    {
        using var stage = new Stage();
        // Ten more sources than there are voices, so the siren can be heard only if one of these
        // gives way.
        for (int i = 0; i < Desktop.Sound.SoundPlayer.MostVoices + 10; i++)
        {
            var step = stage.Add("Car/Engine/Truck/Idle");
            step.Priority = 2;
            step.Volume = 0.0001f;
            step.Play();
        }
        stage.WaitForSound();
        double before = Stage.Level(stage.Listen(0.2), 0);
        var siren = stage.Add("Car/CopSiren");
        siren.Play();
        double after = 0;
        // The siren may still be decoding on a worker, so it is polled in steps of 20 ms of sound,
        // 500 at most.
        for (int i = 0; i < 500 && after < 10 * before; i++)
        {
            after = Stage.Level(stage.Listen(0.02), 0);
            Thread.Sleep(2);
        }
        Assert.True(after > 10 * before);
    }

    [Fact]
    public void Two_hundred_sounds_at_once_do_not_click_and_the_nearest_are_heard()
    {
        const int asked = 200, most = Desktop.Sound.SoundPlayer.MostVoices;
        using var stage = new Stage();
        // A low, pure tone is so smooth that any sudden beginning or end stands out from it.
        var tone = new SoundClip("tone", Path.Combine(AppContext.BaseDirectory, "Sound", "tone.ogg"), SoundClip.Rate);
        var sources = new SoundSource[most + asked];
        // Source 0 stands at x = -300, source 199 at -101 and source 200 at 100, so the left side
        // falls silent once the nearest sources hold all voices.
        for (int i = 0; i < sources.Length; i++)
        {
            var source = sources[i] = stage.Add("Car/Engine/Truck/Idle");
            (source.Clip, source.Pitch, source.Volume) = (tone, 0.8f + 0.0015f * i, 0.05f);
            (source.SpatialBlend, source.Near, source.Far) = (1, 10, 1000);
            // Each is nearer than the one before, and only the nearest are on the right.
            source.Transform.Position = new(i < asked ? i - 300 : 300 - i, 0, 0);
        }

        // The farthest hold all voices when the others come.
        foreach (var source in sources[..most]) source.Play();
        stage.WaitForSound();
        float[] before = stage.Listen(0.5);
        foreach (var source in sources[most..]) source.Play();
        // One frame alone, to catch the moment at which voices change hands.
        float[] change = stage.Listen(0.02);
        float[] after = stage.Listen(1);
        foreach (var source in sources) source.Stop();
        float[] end = stage.Listen(0.1);

        Assert.True(Stage.Level(after, 0) < 0.001 * Stage.Level(after, 1), "Far sounds are heard in place of near ones.");
        // The left side is losing its tones here, so it is measured against what it played before;
        // the right was silent until now and is measured against what follows.
        Assert.InRange(Stage.Steepest(change, 0), 0, 3 * Stage.Steepest(before, 0));
        Assert.InRange(Stage.Steepest(change, 1), 0, 3 * Stage.Steepest(after, 1));
        Assert.InRange(Stage.Steepest(end, 1), 0, 3 * Stage.Steepest(after, 1));
    }

    [Theory]
    [InlineData(1)]
    [InlineData(100)]
    public void A_missing_file_is_told_once_and_the_next_sound_is_heard(int seconds)
    {
        // Dispose demands exactly this count, so a second report of the same missing file fails
        // the test.
        using var stage = new Stage { ExpectedErrors = 1 };
        var lost = stage.Add("Hit/Bullet/Body");
        lost.Clip = new("lost", "lost.ogg", seconds * SoundClip.Rate);
        lost.Play();
        // The length is always above zero; calling Listen here is what drives the player on by one
        // frame between looks at the log.
        SpinWait.SpinUntil(() => stage.Listen(0.02).Length > 0 && stage.World.Log.Errors > 0, TimeSpan.FromSeconds(30));
        Assert.All(stage.Listen(0.1), sample => Assert.Equal(0, sample));
        lost.Stop();
        stage.Add("Car/Engine/Truck/Idle").Play();
        stage.WaitForSound();
        // The stopped source must have given back its voice, which leaves only the engine.
        Assert.Single(stage.World.Sound.Voices);
    }

    [Fact]
    public void A_street_full_of_sounds_allocates_nothing()
    {
        using var stage = new Stage();
        var shot = stage.Add("Attack/Pistol/Normal");
        // Each file by itself, or the slower one might come from its worker while bytes are counted.
        shot.Play();
        stage.WaitForSound();
        stage.Listen(shot.Clip!.Seconds + 0.5);
        for (int i = 0; i < 30; i++) stage.Add("Car/Engine/Truck/Idle").Play();
        stage.WaitForSound();
        // An uncounted round, so that whatever is allocated on first use is already there.
        Play(100);
        // What the runtime makes once on a busy machine is not in every round.
        Assert.Equal(0, Enumerable.Range(0, 3).Min(_ => Play(100)));

        // Counts only this thread's allocations, and calls Frame rather than Listen because Listen
        // makes a new array each time.
        long Play(int frames)
        {
            long before = GC.GetAllocatedBytesForCurrentThread();
            for (int i = 0; i < frames; i++)
            {
                shot.PlayOnce(shot.Clip!);
                stage.Frame();
            }
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }
    }
}
