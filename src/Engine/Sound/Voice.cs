using System.Numerics;

namespace Halyard.Engine.Sound;

/// <summary>An audio voice. A recording that sounds right now. It runs by the world's own time, with or without a sound card.</summary>
public sealed class Voice
{
    private float volume;
    private double begun;

    internal Voice() { }

    public SoundSource Source { get; private set; } = null!;
    public SoundClip Clip { get; private set; } = null!;

    /// <summary>Changes with every start and jump, also where a finished voice serves for another sound; 0 once it has ended.</summary>
    public long Start { get; internal set; }

    /// <summary>Where it is in its clip, in samples.</summary>
    public double Position { get; private set; }

    /// <summary>Where it began or jumped to.</summary>
    public double From { get; private set; }

    public double Seconds => Position / SoundClip.Rate;
    public bool IsPaused { get; internal set; }

    /// <summary>One of several that a source plays over each other; it can't be stopped by itself.</summary>
    public bool IsOnce { get; private set; }

    public bool Loops => Source.Loops && !IsOnce;
    public float Pitch => Source.Pitch;

    /// <summary>How loud it is at the listener's ear, as a factor: volumes and distance, not the clip's own gain.</summary>
    public float Gain { get; private set; }

    /// <summary>Where it comes from, as the listener faces: right, up and ahead. Zero is everywhere.</summary>
    public Vector3 Direction { get; private set; }

    internal void Begin(SoundSource source, SoundClip clip, long start, double now, float volume, bool isOnce, double position)
    {
        (Source, Clip, this.volume, IsOnce) = (source, clip, volume, isOnce);
        IsPaused = false;
        Jump(start, now, position);
        Gain = 0;
    }

    internal void Jump(long start, double now, double position)
    {
        (Start, begun) = (start, now);
        Position = From = position;
    }

    /// <summary>False when it has come to its end.</summary>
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
        Gain = volume * Source.Volume * Source.Bus.Gain;
        Direction = Vector3.Zero;
        float blend = Source.SpatialBlend;
        if (blend <= 0) return;
        var way = Vector3.Transform(Source.Transform.ShownPosition - earPosition, Quaternion.Conjugate(earRotation));
        float distance = way.Length();
        Gain *= 1 + (Source.LoudnessAt(distance) - 1) * blend;
        // Close to the ear a sound has no side; without this a step through it would jump from left to right.
        if (!Clip.IsStereo) Direction = way / Math.Max(distance, Source.Near) * blend;
    }
}
