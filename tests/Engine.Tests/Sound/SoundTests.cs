/*
 * Checks the playing of sounds and the mixing of buses, from the timing of a single clip to the
 * way loud events push others down. A world, a clip of one second and one source are made afresh
 * for each test. A test sets up the source, plays it and steps the world by 0.02 s at a time, then
 * reads the voices and the gains of the buses. Most gains are compared in decibels, as the ratio
 * of before to after.
 */
using System.Numerics;
using Halyard.Engine.Sound;

namespace Halyard.Engine.Tests.Sound;

public sealed class SoundTests : IDisposable
{
    private readonly TestWorld world = new();
    private readonly SoundClip second = new("second", "", SoundClip.Rate);
    private readonly SoundSource source;

    public SoundTests()
    {
        source = world.AddObject().Add(new SoundSource());
        source.Clip = second;
    }

    private SoundSpace Sound => world.World.Sound;

    public void Dispose() => world.Dispose();

    [Fact]
    public void A_clip_runs_by_its_pitch_and_ends_by_itself()
    {
        source.Pitch = 0.5f;
        source.Play();
        world.Step(50);
        // Fifty steps are one second, and half the pitch gives half a second of the clip. The
        // whole clip therefore takes 100 steps: at 99 it still plays, at 101 it is over.
        Assert.Equal(0.5, source.Seconds, 6);
        world.Step(49);
        Assert.True(source.IsPlaying);
        world.Step(2);
        Assert.False(source.IsPlaying);
        Assert.Empty(Sound.Voices);
    }

    [Fact]
    public void Sound_goes_on_in_a_pause_of_the_game_and_waits_in_one_of_its_own()
    {
        source.Loops = true;
        // Starts at 0.5 s. After 35 steps, or 0.7 s, it stands at 1.2, which the loop brings back
        // to 0.2. The halted clock must not matter, while the source's own pause adds nothing.
        source.Sample = SoundClip.Rate / 2;
        source.Play();
        world.World.Clock.Scale = 0;
        world.Step(35);
        Assert.Equal(0.2, source.Seconds, 6);
        source.Pause();
        world.Step(10);
        source.Resume();
        world.Step(10);
        Assert.Equal(0.4, source.Seconds, 6);
    }

    [Fact]
    public void What_is_played_once_overlaps_and_ends_with_its_object()
    {
        source.PlayOnce(second);
        world.Step(10);
        source.PlayOnce(second, 0.5f);
        world.Step();
        Assert.Equal(2, Sound.Voices.Count);
        source.Object.IsActive = false;
        // No step lies between, so the voices have to go at once.
        Assert.Empty(Sound.Voices);
    }

    [Fact]
    public void No_take_comes_back_soon_and_what_varies_is_never_quite_the_same()
    {
        var set = Sound.Library.Find("Move/HumanRun")!;
        var takes = Enumerable.Range(0, 200).Select(_ => set.Draw(world.World.Random)).ToArray();
        Assert.Equal(set.Clips.Count, takes.Distinct().Count());
        // No take may equal any of the draws just before it, as many as half the set: three for a
        // set of six.
        for (int i = 0; i < takes.Length; i++) Assert.DoesNotContain(takes[i], takes[Math.Max(0, i - set.Clips.Count / 2)..i]);

        source.Use(set.Category);
        source.SpatialBlend = 0;
        var heard = new List<(float Pitch, float Gain)>();
        for (int i = 0; i < 10; i++)
        {
            source.Play();
            world.Step();
            heard.Add((Sound.Voices.Single().Pitch, Sound.Voices.Single().Gain));
        }
        Assert.Equal(10, heard.Distinct().Count());
        Assert.All(heard, voice => Assert.InRange(voice.Pitch, 0.96f, 1.04f));
        // The variation belongs to the voice, and the settings of the source stay untouched.
        Assert.Equal((1, 1), (source.Pitch, source.Volume));
    }

    /// <summary>
    /// Up to Near the gain is full, then it is Near divided by the distance: 5 / 20 = 0.25. At 87.5
    /// half of that quotient is left, and at Far nothing.
    /// </summary>
    [Theory]
    [InlineData(2, 1)]
    [InlineData(5, 1)]
    [InlineData(20, 0.25)]
    [InlineData(87.5, 5 / 87.5 / 2)]
    [InlineData(100, 0)]
    public void Distance_makes_it_softer_down_to_silence(float distance, double expected)
    {
        (source.SpatialBlend, source.Near, source.Far) = (1, 5, 100);
        source.Transform.Position = new(distance, 0, 0);
        source.Play();
        world.Step();
        var voice = Assert.Single(Sound.Voices);
        Assert.Equal(expected, voice.Gain, 5);
        Assert.True(voice.Direction.X > 0);
    }

    [Fact]
    public void The_listener_turns_the_sounds_around()
    {
        world.AddObject("Head").Add(new Ear()).Transform.Forward = Vector3.UnitX;
        source.SpatialBlend = 1;
        source.Transform.Position = new(10, 0, 0);
        source.Play();
        world.Step();
        // The head looks along x, so a sound on that axis is straight ahead, which is z for the
        // listener.
        Assert.Equal(1, Assert.Single(Sound.Voices).Direction.Z, 3);
    }

    [Fact]
    public void A_snapshot_hushes_the_world_and_leaves_the_players_volumes_alone()
    {
        var mixer = Sound.Mixer;
        var (effect, music) = (mixer.Find("Effect"), mixer.Find("Music"));
        mixer.SetVolume("effectVol", -6);
        float loud = effect.Gain, musicBefore = music.Gain;
        world.World.Clock.Scale = 0;
        mixer.ChangeTo("Pause", 0.1);
        world.Step(2);
        // Two steps are 0.04 s of the change of 0.1 s, so the gain is still on its way down. The
        // mixer must not wait for the halted clock.
        Assert.InRange(effect.Gain, 0.01f, 0.24f);
        world.Step(5);
        Assert.Equal(0, effect.Gain);
        // It only rests.
        Assert.InRange(music.Gain, 0.5f * musicBefore, musicBefore);

        mixer.ChangeTo("Main", 0.1);
        world.Step(5);
        // The gain returns to the player's -6 together with the volume of the bus Sound, so the
        // snapshot has not overwritten it.
        Assert.Equal(Decibels.ToGain(-6 + mixer.Find("Sound").Volume), effect.Gain, 4);
        Assert.Equal(-6, effect.Volume);
        Assert.True(loud > 0);
    }

    [Theory]
    [InlineData(5, 0, 9)]       // near enough
    [InlineData(60, 0, 1.8)]    // a fifth is left of it there
    [InlineData(5, 1, 0)]       // it began a second ago, and all is back
    public void An_engine_steps_back_behind_a_crash_by_how_near_it_is(float distance, float later, float covered)
    {
        var (engine, crashes) = (Sound.Mixer.Find("World"), Sound.Mixer.Find("Effect"));
        var (before, same) = (engine.Gain, crashes.Gain);
        source.Use(Sound.Library.Categories["crash"]).Transform.Position = new(0, 0, distance);
        source.Varies = false;
        source.Play();
        // The late case runs 102 steps, just over two seconds, so the clip of one second has ended
        // and the engine has had time to recover.
        world.Step(2 + (int)(later * 100));
        Assert.Equal(covered, Decibels.FromGain(before / engine.Gain), 0.4f);
        Assert.Equal(same, crashes.Gain);
    }

    [Theory]
    [InlineData("explosion", 10)]
    [InlineData("shot", 0)]
    public void Shots_make_room_for_a_blast_and_not_for_each_other(string begins, float covered)
    {
        var shots = Sound.Library.Categories["shot"].Bus;
        float before = shots.Gain;
        source.Use(Sound.Library.Categories[begins]);
        source.Varies = false;
        source.Play();
        world.Step(2);
        Assert.Equal(covered, Decibels.FromGain(before / shots.Gain), 0.4f);
    }

    [Fact]
    public void What_leads_keeps_its_volume_while_all_else_makes_room_softly_and_returns()
    {
        var siren = world.AddObject().Add(new SoundSource());
        (siren.Clip, siren.Loops) = (second, true);
        // Both share one bus, so lowering it would also hush the leader unless its own voice made
        // up for it.
        siren.Bus = source.Bus = Sound.Mixer.Find("Fight");
        siren.Play();
        world.Step();
        float usual = siren.Bus.Gain;
        source.Leads = 6;
        source.Play();
        var falls = new List<float>();
        void Run(int steps)
        {
            for (int i = 0; i < steps; i++)
            {
                float before = siren.Bus.Gain;
                world.Step();
                falls.Add(Decibels.FromGain(before / siren.Bus.Gain));
            }
        }
        Run(20);
        Assert.Equal(6, Decibels.FromGain(usual / siren.Bus.Gain), 0.01f);
        Assert.Equal(usual, Sound.Voices.Single(voice => voice.Source == source).Gain);
        Run(100);
        // Falling 6 decibels by at most 2.5 a step takes three steps or more. Coming back by at
        // most 0.3 takes at least 20, and the 70 steps after the end of the clip leave room for
        // that.
        Assert.InRange(falls.Max(), 1, 2.5f);
        Assert.InRange(falls.Min(), -0.3f, -0.1f);
        Assert.Equal(usual, siren.Bus.Gain);
    }

    [Fact]
    public void Every_recording_is_there_and_heard_as_loud_as_it_was_mixed()
    {
        Assert.All(Sound.Library.All, set => Assert.All(set.Clips, clip => Assert.True(File.Exists(clip.Path), clip.Path)));
        // Heard at -19 with files at -20, the usual -18 of its buses and 9 more for the whole.
        var shot = Sound.Library.Find("Attack/Pistol/Normal")!;
        // One louder than the file, 18 for the buses and 9 less for the whole: 1 + 18 - 9 = 10.
        Assert.Equal(10, Decibels.FromGain(shot.Clips[0].Gain), 3);
        Assert.Equal(6, shot.Clips.Count);
    }
}
