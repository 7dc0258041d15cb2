using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Sound;

/// <summary>An audio voice: a clip that plays right now. It advances with the world's own time, with or without a sound card.</summary>
public sealed class Voice
{
    /// <summary>Largest difference in pitch between two playbacks of one clip, as a share, and the softest one's volume.</summary>
    public const float PitchSpread = 0.04f, SoftestTake = 0.84f;

    /// <summary>What the dullest playback keeps of the high tones, and the steps in which distance takes them: finer ones nobody hears.</summary>
    private const float DullestTake = 0.6f, ToneSteps = 16;

    /// <summary>Metres within which even the largest source comes from all around. How far it carries says nothing about its size.</summary>
    private const float LargestSize = 6;

    /// <summary>Seconds for which the beginning of a sound covers others or leads.</summary>
    private const double CoveringSeconds = 0.12;

    private float volume;
    private float detune;
    private float brightness;
    private double begun;

    internal Voice() { }

    public SoundSource Source { get; private set; } = null!;
    public SoundClip Clip { get; private set; } = null!;

    /// <summary>Changes with every start and jump, also when a finished voice is reused for another sound; 0 once it has ended.</summary>
    public long Start { get; internal set; }

    /// <summary>Playback position in samples.</summary>
    public double Position { get; private set; }

    /// <summary>Position at which it started or jumped to.</summary>
    public double From { get; private set; }

    public double Seconds => Position / SoundClip.Rate;
    public bool IsPaused { get; internal set; }

    /// <summary>Whether it is one of several that a source plays over each other, and so can't be stopped by itself.</summary>
    public bool IsOnce { get; private set; }

    public bool Loops => Source.Loops && !IsOnce;
    public float Pitch => Source.Pitch * detune;

    /// <summary>Gain at the listener as a factor: volumes and distance, not the clip's own gain.</summary>
    public float Gain { get; private set; }

    /// <summary>The source's own equaliser with what distance leaves of the high tones.</summary>
    public Tone Tone { get; private set; }

    /// <summary>Decibels by which others recede for it now.</summary>
    internal float Covers { get; private set; }

    /// <summary>Decibels by which others make room for it now.</summary>
    internal float Leads => Seconds < CoveringSeconds ? Source.Leads : 0;

    /// <summary>Direction from the listener, in his space. Zero for sound without a position.</summary>
    public Vector3 Direction { get; private set; }

    internal void Begin(SoundSource source, SoundClip clip, long start, double now, float volume, bool isOnce, double position)
    {
        (Source, Clip, this.volume, IsOnce) = (source, clip, volume, isOnce);
        (IsPaused, detune, brightness) = (false, 1, 1);
        Jump(start, now, position);
        Gain = 0;
    }

    internal void Vary(RandomSource random)
    {
        detune = 1 + random.Range(-PitchSpread, PitchSpread);
        volume *= random.Range(SoftestTake, 1);
        brightness = random.Range(DullestTake, 1);
    }

    internal void Jump(long start, double now, double position)
    {
        (Start, begun) = (start, now);
        Position = From = position;
    }

    /// <summary>Advances the playback. False at the end of the clip.</summary>
    internal bool Advance(double now, double seconds)
    {
        // What began during this frame has not sounded for all of it.
        if (!IsPaused) Position += Math.Min(seconds, now - begun) * SoundClip.Rate * Pitch;
        if (Position < Clip.Samples) return true;
        if (!Loops) return false;
        Position %= Clip.Samples;
        return true;
    }

    internal void Place(Vector3 earPosition, Quaternion earRotation)
    {
        float presence = volume * Source.Volume, highs = brightness;
        Direction = Vector3.Zero;
        float blend = Source.SpatialBlend;
        if (blend > 0) (presence, highs) = Locate(earPosition, earRotation, blend, presence, highs);
        Gain = presence * (Source.Leads > 0 ? Source.Bus.LeadGain : Source.Bus.Gain);
        Tone = Source.Tone * new Tone(1, highs);
        Covers = Seconds < CoveringSeconds ? Source.Covers * Math.Min(presence, 1) : 0;
    }

    private (float Presence, float Highs) Locate(Vector3 earPosition, Quaternion earRotation, float blend, float presence, float highs)
    {
        var way = Vector3.Transform(Source.Transform.ShownPosition - earPosition, Quaternion.Conjugate(earRotation));
        float distance = way.Length();
        // Close to the ear a sound has no side; without this a step through it would jump from left to right.
        if (!Clip.IsStereo) Direction = way / Math.Max(distance, Math.Min(Source.Near, LargestSize)) * blend;
        float air = Source.Dull > 0 ? MathF.Ceiling(ToneSteps * Source.Dull / (Source.Dull + distance)) / ToneSteps : 1;
        return (presence * (1 + (Source.LoudnessAt(distance) - 1) * blend), highs * air);
    }
}
