using Halyard.Engine.Objects;

namespace Halyard.Engine.Sound;

/// <summary>
/// Plays clips at its object's position, or at the listener's where <see cref="SpatialBlend"/> is 0. It stops when its object is disabled.
/// </summary>
public sealed class SoundSource : Component
{
    private Bus? bus;
    private Voice? voice;
    private double startPosition;

    /// <summary>The main clip. Setting another one stops the one that plays.</summary>
    public SoundClip? Clip
    {
        get;
        set
        {
            if (field == value) return;
            Stop();
            field = value;
        }
    }

    public float Volume { get; set; } = 1;

    /// <summary>Playback rate, which changes speed and pitch together.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    public Tone Tone { get; set; } = Tone.Open;

    /// <summary>1 for positional sound, 0 for sound at the listener's ear.</summary>
    public float SpatialBlend { get; set; }

    /// <summary>Distance in metres up to which the sound is at full volume.</summary>
    public float Near { get; set; } = 1;

    /// <summary>Distance in metres from which on the sound is silent.</summary>
    public float Far { get; set; } = 100;

    /// <summary>Distance in metres at which air has taken half of the high tones; 0 where it takes none.</summary>
    public float Dull { get; set; }

    /// <summary>Decibels by which what yields recedes while this begins close by.</summary>
    public float Covers { get; set; }

    /// <summary>Decibels by which what yields makes room while this begins; it makes none itself then. 0 for what doesn't lead.</summary>
    public float Leads { get; set; }

    public int Priority { get; set; } = 5;

    /// <summary>
    /// Whether each start differs slightly in pitch, volume and brightness, as steps and blows do in life. <see cref="Pitch"/> and volume stay as set.
    /// </summary>
    public bool Varies { get; set; }

    public Bus Bus
    {
        get => bus ??= World.Sound.Mixer.Buses[0];
        set => bus = value;
    }

    public bool IsPlaying => voice is { IsPaused: false };

    /// <summary>Playback position in seconds. Set before playing, it says where to start.</summary>
    public double Seconds
    {
        get => Sample / (double)SoundClip.Rate;
        set => Sample = (long)(value * SoundClip.Rate);
    }

    public long Sample
    {
        get => (long)(voice?.Position ?? startPosition);
        set
        {
            double place = Math.Clamp(value, 0, Math.Max(0, (Clip?.Samples ?? 1) - 1));
            if (voice == null) startPosition = place;
            else World.Sound.Jump(voice, place);
        }
    }

    /// <summary>Applies the settings of a sound category.</summary>
    public SoundSource Use(SoundCategory category)
    {
        bus = category.Bus;
        Priority = category.Priority;
        Varies = category.Varies;
        (Dull, Covers) = (category.Dull, category.Covers);
        SpatialBlend = category.HasPlace ? 1 : 0;
        if (category.HasPlace) (Near, Far) = (category.Near, category.Far);
        return this;
    }

    /// <summary>Plays from the beginning, or from where <see cref="Sample"/> was set.</summary>
    public void Play()
    {
        if (Clip == null || !IsRunning) return;
        double from = startPosition;
        Stop();
        voice = World.Sound.Begin(this, Clip, 1, isOnce: false, from);
        if (Varies && !Loops) voice.Vary(World.RandomFor("Takes"));
    }

    /// <summary>Plays a clip on top of whatever the source plays already.</summary>
    public void PlayOnce(SoundClip once, float volume = 1)
    {
        if (IsRunning) World.Sound.Begin(this, once, volume, isOnce: true, 0);
    }

    /// <summary>Stops the main clip; clips played once go on to their end.</summary>
    public void Stop()
    {
        startPosition = 0;
        if (voice == null) return;
        World.Sound.End(voice);
        voice = null;
    }

    public void Pause()
    {
        voice?.IsPaused = true;
    }

    public void Resume()
    {
        voice?.IsPaused = false;
    }

    /// <summary>
    /// Distance attenuation: full up to <see cref="Near"/>, then softer, and faded out over the last quarter of the way to <see cref="Far"/>.
    /// </summary>
    public float LoudnessAt(float distance)
    {
        if (distance >= Far) return 0;
        float loudness = distance <= Near ? 1 : Near / distance;
        return loudness * Math.Clamp((Far - distance) / (Far * 0.25f), 0, 1);
    }

    internal void Ended() => voice = null;

    protected override void OnDisable()
    {
        Stop();
        World.Sound.EndAll(this);
    }
}
