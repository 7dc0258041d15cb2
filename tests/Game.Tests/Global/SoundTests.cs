/*
 * Plays sounds and radio stations through the sound and radio managers of a MenuDesk and checks
 * what comes out of the engine: voices, their sources, mixer gains and snapshots. xUnit makes a
 * new instance for each test case, so no voice or pause is carried from one case to the next. A
 * test makes its request, usually inside desk.Do, lets time pass with desk.Wait, and then reads
 * desk.World.Sound. Requests inside one desk.Do fall in the same moment, which several limits
 * depend on. The rules for rapid fire are also tried on RapidSounds directly, with times made up
 * by the test.
 */
using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Sound;
using Halyard.Game.Content;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Sound.Radio;

namespace Halyard.Game.Tests.Global;

public sealed class SoundTests : IDisposable
{
    private const string Hit = "Hit/Melee/Body";

    private readonly MenuDesk desk = new();
    private readonly ISoundManager sound;

    public SoundTests() => sound = desk.Get<ISoundManager>();

    /// <summary>
    /// Evaluated anew at each use, so it shows the voices of that moment. The match is
    /// case-sensitive and relies on source objects having lower-case names.
    /// </summary>
    private IEnumerable<Voice> Heard => desk.World.Sound.Voices.Where(voice => voice.Source.Object.Name.Contains("hit"));

    public void Dispose() => desk.Dispose();

    /// <summary>
    /// Reads the fields by reflection as static strings. A name without a record makes Play throw
    /// KeyNotFoundException, which fails the test for that field.
    /// </summary>
    [Fact]
    public void Every_sound_that_the_code_asks_for_has_a_record()
        => Assert.All(typeof(SoundType).GetFields(), name => desk.Do(() => sound.Play((string)name.GetValue(null)!, 0)));

    [Fact]
    public void A_playback_is_moved_retuned_and_leaves_no_trace_on_its_source()
    {
        int id = 0;
        desk.Do(() => id = sound.Play(Hit, new Vector3(1, 1, 1), 0));
        var source = Heard.Single().Source;
        Assert.Equal(new Vector3(1, 1, 1), source.Transform.Position);
        sound.SetParams(id, 0.3f, 0.5f);
        Assert.Equal((0.3f, 0.5f), (source.Volume, source.Pitch));
        sound.Stop(id);
        desk.Wait(0.1);
        Assert.False(sound.IsPlaying(id));
        Assert.Empty(Heard);
        // The source was left at volume 0.3 and pitch 0.5. A second playback must start at 1 and 1
        // again, whatever the one before it did.
        desk.Do(() => sound.Play(Hit, 0));
        Assert.Equal((1, 1), (Heard.Single().Source.Volume, Heard.Single().Source.Pitch));
        desk.Wait(0.6);
        Assert.Empty(Heard);
    }

    /// <summary>
    /// A clip of S seconds lasts S / pitch: twice as long at 0.5, half as long at 2. It must still
    /// be heard after 0.8 of that time and be gone after 1.1.
    /// </summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(2)]
    public void A_sound_is_heard_to_its_end_at_any_pitch_and_no_longer(float pitch)
    {
        int id = 0;
        // The 1 is the silence in seconds that belongs to the playback after its clip has ended.
        desk.Do(() => id = sound.Play(Hit, 1));
        double seconds = Heard.Single().Clip.Seconds / pitch;
        sound.SetPitch(id, pitch);
        desk.Wait(0.8 * seconds);
        Assert.Single(Heard);
        desk.Wait(0.3 * seconds);
        Assert.Empty(Heard);
        // The silence that was asked for after it is as long as ever.
        desk.Wait(0.6);
        // The id stays in use through the silence although no voice is left. If pitch scaled the
        // silence too, it would last 0.5 seconds at pitch 2 and fail here, or 2 seconds at pitch
        // 0.5 and fail at the last check.
        Assert.True(sound.IsPlaying(id));
        desk.Wait(0.6);
        Assert.False(sound.IsPlaying(id));
    }

    [Fact]
    public void A_sound_follows_its_thing_and_outlives_it_unless_it_would_never_end()
    {
        var thing = desk.World.Scenes.Active.AddObject("Thing");
        desk.Do(() => sound.Play(Hit, thing.Transform, 0));
        int fire = 0;
        desk.Do(() => fire = sound.Play("Environment/Fire", thing.Transform, 0));
        // Both sounds were started on the transform, not on a position, so the hit has to be found
        // at the new place after a short wait.
        thing.Transform.Position = new(4, 0, 2);
        desk.Wait(0.05);
        Assert.Equal(new Vector3(4, 0, 2), Heard.Single().Source.Transform.Position);
        desk.Do(thing.Destroy);
        Assert.Single(Heard);
        desk.Wait(0.5);
        Assert.Empty(Heard);
        // The hit ran on to its end after its thing was destroyed. The fire would have burned for
        // ever, so it is stopped, and exactly one line in the log tells of it.
        Assert.False(sound.IsPlaying(fire));
        Assert.Single(desk.World.Log.Recent(), line => line.Text.Contains("environment/fire"));
    }

    [Fact]
    public void Of_two_hundred_sounds_at_once_only_as_many_play_as_their_kind_allows()
    {
        int limit = desk.World.Sound.Library.Find(Hit)!.Category.Limit;
        int[] ids = new int[200];
        // One desk.Do for all two hundred, so that no time passes between them and none counts as
        // older than another.
        desk.Do(() =>
        {
            for (int i = 0; i < ids.Length; i++) ids[i] = sound.Play(Hit, 0);
        });
        // What began in the same moment is never stopped, so the later ones are refused.
        Assert.Equal(limit, ids.Count(id => id > 0));
        Assert.All(ids.Skip(limit), id => Assert.Equal(-1, id));
        int next = 0;
        desk.Do(() => next = sound.Play(Hit, 0));
        // In a later moment a new sound gets in, while the number of voices stays at the limit, so
        // an older one has made room. Its id follows the last one granted, which shows that
        // refused requests use up no ids.
        Assert.Equal(ids[limit - 1] + 1, next);
        Assert.Equal(limit, Heard.Count());
        desk.Do(() =>
        {
            // "None" and an empty name are valid ways to ask for nothing and return -1. An unknown
            // name throws instead. The count below shows that no voice was lost or added by these
            // calls.
            Assert.Equal([-1, -1, -1], new[] { sound.Play("None", 0), sound.Play("", Vector3.One, 0), sound.CrossfadeTo(next, "None", 1) });
            Assert.Throws<KeyNotFoundException>(() => sound.Play("Hit/Nothing", 0));
        });
        Assert.Equal(limit, Heard.Count());
    }

    [Theory]
    [InlineData("Hit/Bullet/Metal", 7)]
    [InlineData("Hit/HitMark", 5)]
    [InlineData("Attack/Minigun", 14)]
    public void A_minigun_leaves_room_for_music_and_voices(string name, int heard)
    {
        var category = desk.World.Sound.Library.Find(name)!.Category;
        var rapid = new RapidSounds();
        // Fourteen shots from 0 to 13/14 of a second. Next returns the volume for a shot, and zero
        // means that it is dropped, so only the shots that are heard are kept.
        float[] volumes = [.. Enumerable.Range(0, 14).Select(shot => rapid.Next(name, category, shot / 14.0, leads: false)).Where(volume => volume > 0)];
        Assert.Equal((heard, 1), (volumes.Length, volumes[0]));
        Assert.All(volumes.Skip(1), volume => Assert.InRange(volume, 0.3f, 0.8f));
        // More than a second after the last shot the burst is forgotten, and a shot has its full
        // volume again.
        Assert.Equal(1, rapid.Next(name, category, 2, leads: false));
    }

    /// <summary>A clip of shots, three a second: one constable among many falls back, and the hero does not.</summary>
    [Theory]
    [InlineData(true, 0.75f, 0.9f)]
    [InlineData(false, 0.3f, 0.5f)]
    public void His_own_pistol_leads_from_the_first_shot_to_the_last(bool leads, float least, float most)
    {
        var category = desk.World.Sound.Library.Find("Attack/Pistol/Normal")!.Category;
        var rapid = new RapidSounds();
        float[] volumes = [.. Enumerable.Range(0, 12).Select(shot => rapid.Next("", category, shot * 0.31, leads))];
        Assert.Equal(1, volumes[0]);
        // The first shot is at full volume in both cases and would lift the average, so it is left
        // out. The other eleven come 0.31 seconds apart.
        Assert.InRange(volumes.Skip(1).Average(), least, most);
    }

    [Theory]
    [InlineData("Hit/Bullet/Metal")]
    [InlineData("Hit/PoisonGas")]
    public void Of_two_equal_hits_at_once_one_is_heard(string name)
    {
        var (first, second) = (0, 0);
        // Both are asked for in one moment. Unlike the body hits above, which may fill their whole
        // limit at once, the second of these is refused.
        desk.Do(() => (first, second) = (sound.Play(name, 0), sound.Play(name, 0)));
        Assert.Equal((true, -1), (first > 0, second));
    }

    [Fact]
    public void A_shot_rolls_on_for_those_who_are_far_away_as_late_as_sound_is()
    {
        const string Shot = "Attack/Pistol/Normal", Afar = "shot far";
        int Rolling() => desk.World.Sound.Voices.Count(voice => voice.Source.Object.Name.Contains(Afar));
        desk.Do(() => sound.Play(Shot, new Vector3(30, 0, 0), 0));
        // Sound needs about 0.09 seconds for 30 metres, so half a second proves that nothing rolls
        // at this distance, not just that it is late.
        desk.Wait(0.5);
        Assert.Equal(0, Rolling());
        // At 343 metres a second this shot takes one second to arrive: nothing after 0.9, one
        // voice after 1.1.
        desk.Do(() => sound.Play(Shot, new Vector3(343, 0, 0), 0));
        desk.Wait(0.9);
        Assert.Equal(0, Rolling());
        desk.Wait(0.2);
        Assert.Equal(1, Rolling());
    }

    [Fact]
    public void One_sound_fades_into_another_in_a_pause_too()
    {
        int first = 0, second = 0;
        // With the clock's scale at zero the game stands still, and the fade has to go on all the
        // same.
        desk.World.Clock.Scale = 0;
        desk.Do(() => first = sound.Play("Ambient/City", 0));
        desk.Do(() => second = sound.CrossfadeTo(first, "Ambient/Beach", 0.5f));
        desk.Wait(0.2);
        var volumes = desk.World.Sound.Voices.Where(voice => voice.Clip.Name.StartsWith("ambient")).Select(voice => voice.Source.Volume).ToArray();
        // After 0.2 of 0.5 seconds an even fade stands at 0.6 and 0.4. The sum stays at 1, so the
        // change is heard neither as a dip nor as a swell.
        Assert.Equal(1, volumes.Sum(), 0.001);
        Assert.InRange(volumes.Max(), 0.5f, 0.7f);
        desk.Wait(0.4);
        Assert.Equal((false, true), (sound.IsPlaying(first), sound.IsPlaying(second)));
        // An endless sound has no end to wait for, and infinity says so.
        Assert.Equal(float.PositiveInfinity, sound.GetTimeToEnd(second));
    }

    [Fact]
    public void The_world_is_silent_until_the_last_one_lets_go()
    {
        var (one, other) = (new Pauser(), new Pauser());
        var mixer = desk.World.Sound.Mixer;
        sound.SetPause(one, true);
        // Asked twice by the same one on purpose: a pause is held by who asked, not by how often,
        // so a single release below is enough for him.
        sound.SetPause(one, true);
        sound.SetPause(other, true);
        sound.SetPause(one, false);
        Assert.Equal("Pause", mixer.Snapshot);
        sound.SetPause(other, false);
        Assert.Equal("Main", mixer.Snapshot);
    }

    [Fact]
    public void A_station_goes_on_while_another_one_plays()
    {
        var radio = desk.Get<IRadioManager>();
        desk.Do(() => radio.SetActiveRadio(true, RadioType.Radio));
        desk.Do(() => radio.SwitchStation(false));
        // Remembers where the station is, to work out later where it should have got to.
        var (track, place, now) = (Tuned().Clip, Tuned().Seconds, desk.World.Clock.Now);
        desk.Do(() => radio.SwitchStation(true));
        Assert.NotEqual(track, Tuned().Clip);
        // After the last station comes silence, and then the first again.
        for (int pressed = 0; pressed < 2; pressed++) desk.Do(() => radio.SwitchStation(true));
        // Three presses after the noted station there is silence, and the fourth, below, comes
        // back to it.
        Assert.DoesNotContain(desk.World.Sound.Voices, voice => voice.Clip.Name.StartsWith("radio"));
        desk.Wait(2);
        desk.Do(() => radio.SwitchStation(true));
        Assert.Equal(track, Tuned().Clip);
        // The place has moved on by just the time that has passed on the clock, with the two
        // seconds of silence in it, as if the station had never been left.
        Assert.Equal(place + desk.World.Clock.Now - now, Tuned().Seconds, 0.1);
        desk.Do(() => radio.SetActiveRadio(true, RadioType.RadioSet));
        Assert.DoesNotContain(desk.World.Sound.Voices, voice => voice.Clip.Name.StartsWith("radio"));
        // The radio set is silent at first and its calls come at intervals, so this waits up to
        // 120 seconds for the first one. If none comes, Tuned fails on the next line.
        for (int waited = 0; waited < 120 && !desk.World.Sound.Voices.Any(voice => voice.Clip.Name.StartsWith("radio")); waited++) desk.Wait(1);
        Assert.StartsWith("radio/harbour_control", Tuned().Clip.Name);
        var calls = new List<(long Start, SoundClip Clip)>();
        var effects = desk.World.Sound.Mixer.Find("Effect");
        float loudest = 0, loudestInCalls = 0;
        for (int waited = 0; waited < 400; waited++)
        {
            desk.Wait(0.5);
            loudest = Math.Max(loudest, effects.Gain);
            foreach (var voice in desk.World.Sound.Voices.Where(voice => voice.Clip.Name.StartsWith("radio")))
            {
                // The same call is met in many rounds of half a second. A different start marks a
                // new one, even if the clip were the same.
                if (calls.Count == 0 || calls[^1].Start != voice.Start) calls.Add((voice.Start, voice.Clip));
                // The first half second of a call is left out, since the effects are still on
                // their way down.
                if (voice.Seconds > 0.5) loudestInCalls = Math.Max(loudestInCalls, effects.Gain);
            }
        }
        // The rounds cover 200 seconds, so calls have to come about every 18 to 40 seconds.
        Assert.InRange(calls.Count, 5, 11);
        Assert.All(calls.Zip(calls.Skip(1)), pair => Assert.NotEqual(pair.First.Clip, pair.Second.Clip));
        // Calls are understood over shots, from their first word to the last.
        Assert.InRange(loudestInCalls / loudest, 0.2f, 0.5f);
        // Nothing recedes for calls that nobody hears.
        sound.SetRadioVolume(0);
        for (int waited = 0; waited < 80; waited++)
        {
            desk.Wait(0.5);
            Assert.Equal("Main", desk.World.Sound.Mixer.Snapshot);
        }
        desk.Do(() => radio.SetActiveRadio(false, RadioType.None));
        desk.Wait(0.5);
        // With the radio off the effects must return to the loudest gain measured before.
        Assert.Equal(loudest, effects.Gain, 4);
    }

    [Fact]
    public void Music_on_the_radio_is_followed_at_speed()
    {
        var radio = desk.Get<IRadioManager>();
        var engine = desk.World.Sound.Mixer.Find("Ride");
        // Measured before the radio is on, as the mark for both checks of the engine below.
        float engineAlone = engine.Gain;
        float Drive(float speed)
        {
            desk.Do(() => radio.SetSpeed(speed));
            // Gives the gains time to settle before they are read.
            desk.Wait(0.5);
            return Tuned().Gain;
        }
        desk.Do(() => radio.SetActiveRadio(true, RadioType.Radio));
        float parked = Drive(0);
        Assert.InRange(Drive(30) / parked, 1.5f, 2);
        // Relies on the Drive(30) of the line above: the engine is measured while the speed is
        // still 30.
        Assert.InRange(engine.Gain / engineAlone, 0.5f, 0.75f);
        desk.Do(() => radio.SetActiveRadio(false, RadioType.None));
        desk.Wait(0.5);
        Assert.Equal(engineAlone, engine.Gain);
    }

    [Fact]
    public void A_button_is_heard_once_for_each_click()
    {
        desk.Click("Options");
        Assert.Single(desk.World.Sound.Voices, voice => voice.Clip.Name == "ui/button_click");
    }

    [Fact]
    public void Arrow_keys_are_heard_when_they_lead_to_another_button()
    {
        string before = desk.Focus;
        desk.Press(Button.Down);
        // Without this a sound for a key press that led nowhere would pass as well.
        Assert.NotEqual(before, desk.Focus);
        Assert.Single(desk.World.Sound.Voices, voice => voice.Clip.Name == "ui/menu_tab_select");
    }

    /// <summary>
    /// Fails on none and on two, so each use also checks that exactly one radio voice is playing.
    /// </summary>
    private Voice Tuned() => desk.World.Sound.Voices.Single(voice => voice.Clip.Name.StartsWith("radio"));

    /// <summary>
    /// Has no content, because only the identity of the object counts: two of them are two separate
    /// holders of the pause.
    /// </summary>
    private sealed class Pauser : ISoundPauseChanger;
}
