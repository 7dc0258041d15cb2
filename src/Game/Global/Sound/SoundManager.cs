/*
 * Turns sound names into playbacks on pooled sources and hands out ids for them. Begin resolves
 * the name, asks the throttle and then the channel manager, and lets Create register the playback
 * in both the dictionary and the maintenance queue. OnLateFrame does the rest: it retires ended
 * sounds, moves those that follow something, and drives the distant sounds, the radio, the mixer
 * snapshot and the cross-fades. Volume and radio calls are passed on to helpers that PostResolved
 * creates, so it must run before they are used.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Common.Pools;
using Halyard.Game.Content;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Sound.Radio;

namespace Halyard.Game.Global.Sound;

/// <summary>
/// Plays all sounds of the game. They end with their mission; a few of them are updated in each frame, in turn, so a crowd of them costs no more than
/// a handful.
/// </summary>
[Singleton, PostResolveDependency(typeof(IPreferenceManager), typeof(IPoolManager), typeof(IDatabaseManager), typeof(ILoadSceneManager))]
public sealed class SoundManager : Component, ISoundManager, IRadioManager, IPostResolved
{
    /// <summary>
    /// Ids count up from 1, so neither -1 nor 0 belongs to a playback.
    /// </summary>
    private const int MaxSoundHandlesPerUpdate = 20, MaxCrossfadeHandlesPerUpdate = 20, Nothing = -1;
    private const float SnapshotTransitionTime = 0.1f, CallTransitionTime = 0.3f;

    /// <summary>What is left of a bang where it still frightens birds.</summary>
    private const float Frightening = 0.1f;

    private const string MainSnapshotName = "Main", PauseSnapshotName = "Pause", CallSnapshotName = "Call", StationSnapshotName = "Station";
    private const string DisableRadioName = "Turn off", InterfaceCategory = "interface";

    /// <summary>
    /// Holds a playback until Delete removes it, while its record stays in the maintenance queue
    /// until its next turn there.
    /// </summary>
    private readonly Dictionary<int, Playback> playbacks = [];
    private readonly Dictionary<SoundCategory, Template> sources = [];
    /// <summary>
    /// Ids to be ended at their next maintenance turn. Delete takes them out again.
    /// </summary>
    private readonly HashSet<int> stopRequests = [];
    private readonly Queue<Playback> maintenance = new();
    /// <summary>
    /// Records whose source has gone back to the pool, ready for another Begin.
    /// </summary>
    private readonly Stack<Playback> spare = new();
    private readonly Queue<Crossfade> crossfades = new();
    private readonly Roster<ISoundPauseChanger> pausing = new();
    private readonly RapidSounds rapid = new();

    [Inject] private IPoolManager poolManager = null!;
    [Inject] private IPreferenceManager preferenceManager = null!;
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IChannelManager channelManager = null!;
    private SoundVolumes volumes = null!;
    private SoundSource interfaceEmitter = null!;
    private RadioController radio = null!;
    private DistantSounds distant = null!;
    private int lastId;

    /// <summary>A running cross-fade between two sounds, or between one and silence.</summary>
    private readonly record struct Crossfade(float Progress, float Time, Playback? From, Playback? To);

    private RandomSource Random => field ??= World.RandomFor("Sound");

    public void PostResolved()
    {
        var library = World.Sound.Library;
        interfaceEmitter = Object.AddChild("InterfaceSounds").Add(new SoundSource());
        if (library.Categories.TryGetValue(InterfaceCategory, out var category)) interfaceEmitter.Use(category);
        volumes = new(preferenceManager, library.Mixer);
        volumes.Load();
        distant = new(World, this);
        // The injection supplies the canvas manager, on which the controller registers its pause
        // listeners when it is first activated.
        radio = GlobalContext.Instance.InjectDependenciesTo(new RadioController(Object, databaseManager.GetAllInfoByType<RadioStationInfo>()));
        World.Interface.Focus.Steered += () => PlayOneShotUI(SoundType.MenuTabSelect);
        loadSceneManager.AddListener<UnloadSceneEvent>(OnUnload, EventContextType.Global);
    }

    /// <summary>
    /// Uses one shared source and creates no playback, so the sound has no id and can't be stopped
    /// or changed later.
    /// </summary>
    public void PlayOneShotUI(string name)
    {
        if (Resolve(name) is { } sound) interfaceEmitter.PlayOnce(sound.Clip);
    }

    public int Play(string name, float additionalLength) => Begin(name, Vector3.Zero, null, additionalLength);

    public int Play(string name, Vector3 position, float additionalLength) => Begin(name, position, null, additionalLength);

    public int Play(string name, Transform target, float additionalLength) => Begin(name, target.Position, target, additionalLength);

    /// <summary>
    /// The new sound goes straight to Create, past the throttle, the channel limit and the distant
    /// version. If the name resolves to nothing, the old sound still fades out and the result is
    /// -1. If the old id is unknown, the new one fades in alone.
    /// </summary>
    public int CrossfadeTo(int playbackId, string name, float time)
    {
        var to = Resolve(name) is { } sound ? Create(++lastId, sound, Vector3.Zero, 0) : null;
        crossfades.Enqueue(new(0, time, Find(playbackId), to));
        return to?.Id ?? Nothing;
    }

    /// <summary>
    /// Scaled by the spatial blend: a sound 10 m away with a blend of 0.5 counts as 5 m, and one
    /// with a blend of 0 as 0 m. An id that has ended is infinitely far.
    /// </summary>
    public float GetDistanceToPoint(int id, Vector3 point)
        => Find(id)?.Source is { } source ? Vector3.Distance(source.Transform.Position, point) * source.SpatialBlend : float.PositiveInfinity;

    public float GetTimeToEnd(int id) => Find(id)?.GetTimeToEnd(Clock.UnscaledNow) ?? 0;

    public double GetCreationTime(int id) => Find(id)?.CreationTime ?? 0;

    /// <summary>
    /// Stays true after Stop, or after the clip has ended, until the playback is deleted in a later
    /// frame.
    /// </summary>
    public bool IsPlaying(int id) => playbacks.ContainsKey(id);

    /// <summary>
    /// Only notes the wish; OnLateFrame carries it out when the playback has its turn. Ids that are
    /// no longer registered are refused, since no Delete would ever take them out of the set.
    /// </summary>
    public void Stop(int id)
    {
        if (playbacks.ContainsKey(id)) stopRequests.Add(id);
    }

    public void SetPitch(int id, float pitch) => Find(id)?.SetPitch(pitch, Clock.UnscaledNow);

    public void SetVolume(int id, float volume)
    {
        if (Find(id) is { } playback) playback.Source.Volume = volume;
    }

    /// <summary>
    /// Multiplies, so that the throttle's reduction survives: 0.8 softened by 0.5 gives 0.4, where
    /// SetVolume would put 0.5.
    /// </summary>
    public void Soften(int id, float share)
    {
        if (Find(id) is { } playback) playback.Source.Volume *= share;
    }

    public void SetSpatialBlend(int id, float blend)
    {
        if (Find(id) is { } playback) playback.Source.SpatialBlend = blend;
    }

    public void SetTone(int id, Tone tone)
    {
        if (Find(id) is { } playback) playback.Source.Tone = tone;
    }

    public void SetParams(int id, float volume, float pitch)
    {
        SetVolume(id, volume);
        SetPitch(id, pitch);
    }

    /// <summary>
    /// With null the sound stays at its last position, as Follow has nothing to copy from.
    /// </summary>
    public void SetTarget(int id, Transform? target)
    {
        if (Find(id) is { } playback) playback.TargetTransform = target;
    }

    public void SetPosition(int id, Vector3 position)
    {
        if (Find(id) is { } playback) playback.Source.Transform.Position = position;
    }

    public void SetPlayTime(int id, float seconds)
    {
        if (Find(id) is { } playback) playback.Source.Seconds = seconds;
    }

    public float GetPlayTime(int id) => (float)(Find(id)?.Source.Seconds ?? 0);

    public void SetPause(ISoundPauseChanger changer, bool isPaused)
    {
        if (!isPaused) pausing.Remove(changer);
        // A component is let go when it is destroyed, so one that outlives the scene may keep the silence through the change.
        else pausing.Add(changer, changer is Component ? null : Lifetime.Of(EventContextType.Scene));
        ChangeSnapshot();
    }

    public float GetMusicVolume() => volumes.Music.Value;

    public float GetSoundVolume() => volumes.Sound.Value;

    public float GetRadioVolume() => volumes.Radio.Value;

    public float GetVoicesVolume() => volumes.Voices.Value;

    public float GetEffectVolume() => volumes.Effect.Value;

    public bool GetEnableSoundStatus() => volumes.IsOn;

    public void SetMusicVolume(float value) => volumes.Set(volumes.Music, value);

    public void SetSoundVolume(float value) => volumes.Set(volumes.Sound, value);

    public void SetRadioVolume(float value) => volumes.Set(volumes.Radio, value);

    public void SetVoicesVolume(float value) => volumes.Set(volumes.Voices, value);

    public void SetEffectVolume(float value) => volumes.Set(volumes.Effect, value);

    public void SetEnableSoundsStatus(bool isOn) => volumes.Switch(isOn);

    public bool IsMusicOn => radio.IsMusicOn;

    public double LastBang { get; private set; } = double.NegativeInfinity;

    public double LastChoice { get; private set; } = double.NegativeInfinity;

    public void SetMusicShare(float share) => radio.MusicShare = share;

    public void SetSpeed(float speed) => radio.Speed = speed;

    public void SetActiveRadio(bool status, RadioType type) => radio.SetActiveRadio(status, type);

    public void SwitchStation(bool nextStation)
    {
        radio.SwitchStation(nextStation);
        // Restarting the same station is no choice of the player's, so it neither sets the time
        // nor plays the tuning noise.
        if (!nextStation) return;
        LastChoice = Clock.Now;
        if (IsMusicOn) Play(SoundType.RadioTuning, 0);
    }

    public void FillContentForRadioView(IconVisual radioIcon, Label radioName) => FillContentForRadioView(radioIcon, radioName, out _);

    public void FillContentForRadioView(IconVisual radioIcon, Label radioName, out bool isRadioActive)
        => radio.FillContentForRadioView(radioIcon, radioName, out isRadioActive);

    public string GetDisableRadioName() => DisableRadioName;

    public string GetDisableRadioIcon() => "radio";

    /// <summary>Updates positions after everything has moved.</summary>
    protected override void OnLateFrame()
    {
        // The count is fixed before the loop because surviving playbacks go back to the end of the
        // queue. With 50 sounds, 20 have their turn in each frame, so one that follows an object
        // is moved about every third frame.
        for (int left = Math.Min(MaxSoundHandlesPerUpdate, maintenance.Count); left > 0; left--)
        {
            var playback = maintenance.Dequeue();
            // A finished cross-fade has already deleted it, which leaves only the record to be put
            // away.
            if (playback.IsDeleted)
            {
                Spare(playback);
                continue;
            }
            bool isOver = playback.IsExpired(Clock.UnscaledNow) || stopRequests.Contains(playback.Id);
            if (!isOver && playback.IsOrphaned) World.Log.Info($"The sound {playback.Source.Clip?.Name} ends with the thing that it followed.");
            if (isOver || playback.IsOrphaned)
            {
                Delete(playback);
                Spare(playback);
                continue;
            }
            playback.Follow();
            maintenance.Enqueue(playback);
        }
        distant.Update();
        radio.UpdateRadio(Clock.UnscaledDelta);
        // Calls begin and end, and the radio volume changes, without notice, so the wanted
        // snapshot is compared in each frame. A transition starts only where it differs from the
        // mixer's.
        if (GetSnapshot() != World.Sound.Mixer.Snapshot) ChangeSnapshot(CallTransitionTime);
        // Unfinished fades are queued again by GoOn, so this count is fixed in advance as well.
        for (int left = Math.Min(MaxCrossfadeHandlesPerUpdate, crossfades.Count); left > 0; left--) GoOn(crossfades.Dequeue());
    }

    /// <summary>Finds the clip of a sound; null where nothing is to be heard. An unknown name is an error.</summary>
    private RuntimeSoundInfo? Resolve(string name)
    {
        if (string.IsNullOrEmpty(name) || name == "None") return null;
        var info = databaseManager.GetInfo<SoundInfo>(name);
        if (World.Sound.Library.Find(name) is not { } set) return null;
        return new(set.Draw(Random), set.Category, set.Loops, info.UseRandomSoundInterval, set.Afar);
    }

    private int Begin(string name, Vector3 position, Transform? target, float additionalLength)
    {
        if (Resolve(name) is not { } sound) return Nothing;
        // Comes before the throttle and the channel limit, so the distant version can be heard
        // even where the near one is left out.
        if (sound.Afar is { } afar) distant.Add(afar, position);
        bool leads = Leads(sound.Category, position);
        float volume = rapid.Next(name, sound.Category, Clock.UnscaledNow, leads);
        if (volume <= 0) return Nothing;
        // The channel is reserved under the id that Create receives next. The two must match, or
        // ClearChannelFrom could not free the channel later. A refusal uses up no id.
        if (!channelManager.FillChannelWith(sound, lastId + 1, position)) return Nothing;
        var playback = Create(++lastId, sound, position, additionalLength);
        playback.TargetTransform = target;
        // Replaces the volume that the source brought from its template, which Begin has stored
        // and Delete restores.
        playback.Source.Volume = volume;
        if (leads) playback.Source.Leads = sound.Category.Leads;
        if (sound.Category.Frightens && playback.Source.LoudnessAt(Vector3.Distance(position, World.Sound.ListenerPosition)) > Frightening)
            LastBang = Clock.UnscaledNow;
        return playback.Id;
    }

    /// <summary>Whether a sound is the hero's own, such as a shot or a wound, or one that he must hear. Others make room for it.</summary>
    private bool Leads(SoundCategory category, Vector3 position)
        => category.Leads > 0 && channelManager.TryGetHero(out var hero)
            && Vector3.Distance(position, hero) < category.LeadsWithin;

    private Playback Create(int id, RuntimeSoundInfo sound, Vector3 position, float additionalLength)
    {
        var source = poolManager.GetFromPool<SoundSource>(GetTemplate(sound.Category), position);
        if (!spare.TryPop(out var playback)) playback = new(poolManager);
        // Must come before any change of pitch, volume or blend: it records the present values as
        // the defaults with which the source returns to the pool.
        playback.Begin(id, source, Clock.UnscaledNow, GetLength(sound), additionalLength);
        source.Clip = sound.Clip;
        source.Loops = sound.Loops;
        // Starts somewhere in the first half of the clip: one of 48000 samples begins before
        // sample 24000.
        if (sound.UseRandomSoundInterval) source.Sample = Random.Range(0, (int)(sound.Clip.Samples / 2));
        source.Play();
        playbacks.Add(id, playback);
        maintenance.Enqueue(playback);
        return playback;
    }

    /// <summary>Seconds until the slowest playback of the clip has ended.</summary>
    private static double GetLength(RuntimeSoundInfo sound) => sound.Clip.Seconds * (sound.Category.Varies ? 1 + Voice.PitchSpread : 1);

    private Template GetTemplate(SoundCategory category)
    {
        // Built at the first sound of a category and kept, so the pool is asked with the same
        // template each time.
        if (!sources.TryGetValue(category, out var template)) sources.Add(category, template = MakeTemplate(category));
        return template;
    }

    private static Template MakeTemplate(SoundCategory category)
        => new($"Sound {category.Name}", thing => thing.Add(new SoundSource()).Use(category));

    /// <summary>
    /// Also null when the source was destroyed while its id is still registered, so the setters
    /// never touch a dead source.
    /// </summary>
    private Playback? Find(int id) => playbacks.GetValueOrDefault(id) is { Source.IsAlive: true } playback ? playback : null;

    /// <summary>
    /// May be reached twice for one playback, from a cross-fade and from maintenance. The check at
    /// the start keeps the source from being returned to the pool a second time. The record stays
    /// in the maintenance queue, from which the caller has to take it.
    /// </summary>
    private void Delete(Playback playback)
    {
        if (playback.IsDeleted) return;
        channelManager.ClearChannelFrom(playback.Id);
        stopRequests.Remove(playback.Id);
        playbacks.Remove(playback.Id);
        playback.Delete();
    }

    /// <summary>Keeps an ended playback for the next sound, unless a cross-fade may still ask for it.</summary>
    private void Spare(Playback ended)
    {
        // A fade holds the record itself, not its id. If the record were used again meanwhile, the
        // fade would change the volume of an unrelated sound. Records that end during a fade are
        // simply dropped.
        if (crossfades.Count == 0) spare.Push(ended);
    }

    private void GoOn(Crossfade fade)
    {
        // A fade of 2 seconds advances by 0.025 in a frame of 0.05 seconds. One without a duration
        // is finished at its first turn.
        float progress = fade.Time > 0 ? fade.Progress + Clock.UnscaledDelta / fade.Time : 1;
        double now = Clock.UnscaledNow;
        // The present volume is the upper limit, so the old sound never gets louder. One at 0.4
        // keeps that until progress passes 0.6, and has 0.25 at 0.75.
        if (fade.From?.IsExpired(now) == false) fade.From.Source.Volume = Math.Clamp(1 - progress, 0, fade.From.Source.Volume);
        if (fade.To?.IsExpired(now) == false) fade.To.Source.Volume = Math.Min(1, progress);
        // The old sound is deleted as soon as the fade is complete, without waiting for its
        // maintenance turn.
        if (progress < 1) crossfades.Enqueue(fade with { Progress = progress });
        else if (fade.From != null) Delete(fade.From);
    }

    /// <summary>
    /// While somebody speaks on the radio set all else recedes, or nobody would understand him in a chase. Music only makes the engine give way.
    /// </summary>
    private string GetSnapshot()
    {
        // The order is the precedence: a pause outranks a call, and a call outranks music.
        if (pausing.Count > 0) return PauseSnapshotName;
        // With the radio turned down to nothing, neither calls nor music can be heard, so the
        // world need not recede for them.
        if (volumes.Radio.Value <= 0) return MainSnapshotName;
        return radio.IsCalling ? CallSnapshotName : radio.IsMusicHeard ? StationSnapshotName : MainSnapshotName;
    }

    private void ChangeSnapshot(float time = SnapshotTransitionTime) => World.Sound.Mixer.ChangeTo(GetSnapshot(), time);

    private void OnUnload(SceneEventParameters unloaded)
    {
        // Sounds carry on when any other kind of scene is unloaded.
        if (unloaded.SceneContainer.SceneType != SceneType.Mission) return;
        // Delete leaves this queue untouched, so it can be called while the queue is enumerated.
        // The queue holds all registered playbacks, so none is missed.
        foreach (var playback in maintenance) Delete(playback);
        maintenance.Clear();
        crossfades.Clear();
        distant.Clear();
        // The radio isn't cut off here: UpdateRadio lets it die away over the following second.
        radio.SetActiveRadio(false, RadioType.None);
        // Whoever held the world silent may have ended with it.
        ChangeSnapshot();
    }
}
