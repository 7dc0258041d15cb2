using Halyard.Engine.Objects;
using Halyard.Engine.Sound;
using Halyard.Game.Common.Pools;

namespace Halyard.Game.Global.Sound;

/// <summary>A running playback on a pooled source. It is used again for others: in a fight, steps and shots begin several in each frame.</summary>
internal sealed class Playback(IPoolManager pool)
{
    private double expireTime;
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

    public void Begin(int id, SoundSource source, double now, double length)
    {
        (Id, Source, IsDeleted) = (id, source, false);
        (CreationTime, expireTime) = (now, now + length);
        (defaultPitch, defaultVolume, defaultSpatialBlend) = (source.Pitch, source.Volume, source.SpatialBlend);
    }

    public bool IsExpired(double now) => IsDeleted || !Source.IsAlive || (!Source.Loops && now >= expireTime);

    public float GetTimeToEnd(double now) => Source.Loops ? float.PositiveInfinity : (float)Math.Max(expireTime - now, 0);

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
        Source.Tone = Tone.Open;
        pool.ReturnToPool(Source);
    }
}
