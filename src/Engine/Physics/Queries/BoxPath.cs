using System.Numerics;

namespace Halyard.Engine.Physics;

/// <summary>A ray, or the way of an upright box, that is tested against many bounding boxes (the slab test).</summary>
internal readonly struct BoxPath
{
    private readonly Vector3 from;
    private readonly Vector3 perMetre;
    private readonly Vector3 half;

    /// <param name="from">The start, or the middle of the moving box.</param>
    /// <param name="way">The direction; distances count in its lengths.</param>
    /// <param name="half">Half the size of the moving box; zero for a ray.</param>
    public BoxPath(Vector3 from, Vector3 way, Vector3 half)
    {
        (this.from, this.half) = (from, half);
        // A way that runs along a side would give 0 times infinity on it.
        perMetre = new(1 / Some(way.X), 1 / Some(way.Y), 1 / Some(way.Z));
    }

    /// <summary>Where the way enters a box, or infinity where it passes by.</summary>
    public float Enter(Vector3 min, Vector3 max)
    {
        var one = (min - half - from) * perMetre;
        var other = (max + half - from) * perMetre;
        var (near, far) = (Vector3.Min(one, other), Vector3.Max(one, other));
        float enter = MathF.Max(MathF.Max(near.X, near.Y), MathF.Max(near.Z, 0));
        float leave = MathF.Min(MathF.Min(far.X, far.Y), far.Z);
        return enter <= leave ? enter : float.PositiveInfinity;
    }

    private static float Some(float speed) => MathF.Abs(speed) > 1e-20f ? speed : 1e-20f;
}
