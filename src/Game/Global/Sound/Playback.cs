using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Global.Sound;

/// <summary>A running playback on a pooled source. It is used again for others: in a fight, steps and shots begin several in each frame.</summary>
internal sealed class Playback(IPoolManager pool)
{
    /// <summary>Slowest playback rate, below which a clip would hardly ever end.</summary>
    private const float SlowestPitch = 0.01f;

    /// <summary>When its clip has ended at the present pitch, and the seconds for which it counts as playing after that.</summary>
    private double endTime, silence;

    private float defaultPitch;
    private float defaultVolume;
    private float defaultSpatialBlend;

    public int Id { get; private set; }
    public SoundSource Source { get; private set; } = null!;
    public double CreationTime { get; private set; }
    public Transform? TargetTransform { get; set; }

    /// <summary>Whether its source was returned to the pool.</summary>
    public bool IsDeleted { get; private set; }

    /// <summary>Whether it would loop forever, since the object that it is attached to is gone.</summary>
    public bool IsOrphaned => TargetTransform is { Object.IsAlive: false } && Source.Loops;

    public void Begin(int id, SoundSource source, double now, double length, double silence)
    {
        (Id, Source, IsDeleted) = (id, source, false);
        (CreationTime, endTime, this.silence) = (now, now + length, silence);
        (defaultPitch, defaultVolume, defaultSpatialBlend) = (source.Pitch, source.Volume, source.SpatialBlend);
    }

    public bool IsExpired(double now) => IsDeleted || !Source.IsAlive || (!Source.Loops && now >= endTime + silence);

    public float GetTimeToEnd(double now) => Source.Loops ? float.PositiveInfinity : (float)Math.Max(endTime + silence - now, 0);

    /// <summary>Changes pitch and speed. What is left of the clip takes longer or shorter then.</summary>
    public void SetPitch(float pitch, double now)
    {
        if (endTime > now) endTime = now + (endTime - now) * Math.Max(Source.Pitch, SlowestPitch) / Math.Max(pitch, SlowestPitch);
        Source.Pitch = pitch;
    }

    public void Follow()
    {
        if (TargetTransform is { Object.IsAlive: true } target) Source.Transform.Position = target.Position;
    }

    public void Delete()
    {
        IsDeleted = true;
        TargetTransform = null;
        if (!Source.IsAlive) return;
        Source.Stop();
        Source.Clip = null;
        (Source.Pitch, Source.Volume, Source.SpatialBlend) = (defaultPitch, defaultVolume, defaultSpatialBlend);
        (Source.Tone, Source.Leads) = (Tone.Open, 0);
        pool.ReturnToPool(Source);
    }
}
