using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Halyard.Engine.Physics;

/// <summary>
/// A ray, or the way of an upright box, that is tested against many bounding boxes (the slab test). PERF: a step of a fight tests a hundred
/// thousand, so all three axes are done at once, with the processor's own minimum and maximum, which care for no NaN.
/// </summary>
internal readonly struct BoxPath
{
    private readonly Vector128<float> start;
    private readonly Vector128<float> end;
    private readonly Vector128<float> perMetre;

    /// <param name="from">The start, or the middle of the moving box.</param>
    /// <param name="way">The direction; distances count in its lengths.</param>
    /// <param name="half">Half the size of the moving box; zero for a ray.</param>
    public BoxPath(Vector3 from, Vector3 way, Vector3 half)
    {
        (start, end) = ((from - half).AsVector128(), (from + half).AsVector128());
        // A way that runs along a side would give 0 times infinity on it.
        perMetre = new Vector3(1 / Some(way.X), 1 / Some(way.Y), 1 / Some(way.Z)).AsVector128();
    }

    /// <summary>Where the way enters a box, or infinity where it passes by. The fourth parts of the corners do not count.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    public float Enter(Vector128<float> min, Vector128<float> max)
    {
        var (one, other) = ((min - end) * perMetre, (max - start) * perMetre);
        var near = Vector128.MinNative(one, other).WithElement(3, 0);
        var far = Vector128.MaxNative(one, other).WithElement(3, float.PositiveInfinity);
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(2, 3, 0, 1)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(2, 3, 0, 1)));
        near = Vector128.MaxNative(near, Vector128.Shuffle(near, Vector128.Create(1, 0, 3, 2)));
        far = Vector128.MinNative(far, Vector128.Shuffle(far, Vector128.Create(1, 0, 3, 2)));
        return near.ToScalar() <= far.ToScalar() ? near.ToScalar() : float.PositiveInfinity;
    }

    private static float Some(float speed) => MathF.Abs(speed) > 1e-20f ? speed : 1e-20f;
}
