using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using Halyard.Desktop.Rendering.Stores;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// The render scene as bounding spheres in arrays for SIMD frustum culling. Eight are tested at a time: twenty thousand take less than a tenth of a
/// millisecond.
/// </summary>
internal sealed class ThingTable
{
    /// <summary>Coordinate of a free entry, which lies outside every view.</summary>
    private const float Nowhere = -1e30f;

    /// <summary>Initial capacity, enough for the whole city: growing would cost a frame.</summary>
    private const int LeastRoom = 1 << 16;

    private const int PoseStep = 8;

    private readonly RangeAllocator room = new(0);

    /// <summary>Poses of removed things by their room, for reuse: in full streets somebody new is seen all the time.</summary>
    private readonly Dictionary<int, Stack<NodeMatrices>> sparePoses = [];

    private DrawnThing[] things = [];
    private float[] x = [], y = [], z = [], radius = [], weight = [];
    private int used;

    public ref DrawnThing this[int index] => ref things[index];

    public int Take(int count)
    {
        if (count == 0) return 0;
        int first = room.Take(count);
        if (first < 0)
        {
            Grow(Math.Max(things.Length * 2, things.Length + count + LeastRoom));
            first = room.Take(count);
        }
        used = Math.Max(used, first + count);
        return first;
    }

    public void Free(int first, int count)
    {
        for (int i = first; i < first + count; i++)
        {
            DropPose(ref things[i]);
            things[i] = default;
            radius[i] = Nowhere;
        }
        room.Free(first, count);
    }

    /// <summary>Keeps a pose for one more thing of so many nodes, which will come.</summary>
    public void ExpectPose(int nodes)
    {
        if (nodes > 1) Keep(new(RoomFor(nodes)));
    }

    public NodeMatrices NewPose(int nodes) => sparePoses.TryGetValue(RoomFor(nodes), out var spare) && spare.TryPop(out var pose) ? pose : new(RoomFor(nodes));

    public void DropPose(ref DrawnThing thing)
    {
        if (thing.Pose is not { } pose) return;
        thing.Pose = null;
        pose.Forget();
        Keep(pose);
    }

    /// <param name="importance">The radius that decides from how far away the thing is still worth drawing.</param>
    public void SetBall(int index, Vector3 centre, float size, float importance)
    {
        (x[index], y[index], z[index], radius[index], weight[index]) = (centre.X, centre.Y, centre.Z, size, importance);
    }

    public Vector3 CentreOf(int index) => new(x[index], y[index], z[index]);

    public float RadiusOf(int index) => radius[index];

    public float ImportanceOf(int index) => weight[index];

    /// <summary>Writes the indices of all things in a view and returns their number.</summary>
    // PERF: compiled in full at once; the quick first version would take fifty times as long through the game's first seconds.
    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public int See(in Frustum sight, ref int[] seen)
    {
        if (seen.Length < things.Length) seen = new int[things.Length];
        Vector256<float> eyeX = Vector256.Create(sight.Eye.X), eyeY = Vector256.Create(sight.Eye.Y), eyeZ = Vector256.Create(sight.Eye.Z);
        float limit = Frustum.Smallest * sight.Lens;
        // Without perspective distance does not matter.
        var far = Vector256.Create(sight.IsFlat ? 0 : limit * limit);
        var flat = Vector256.Create(sight.IsFlat ? limit * limit : 0);
        var smallest = Vector256.Create(sight.SmallestRadius);
        var sure = Vector256.Create(sight.SureReach * sight.SureReach);
        ref float xs = ref MemoryMarshal.GetArrayDataReference(x), ys = ref MemoryMarshal.GetArrayDataReference(y);
        ref float zs = ref MemoryMarshal.GetArrayDataReference(z), sizes = ref MemoryMarshal.GetArrayDataReference(radius);
        ref float weights = ref MemoryMarshal.GetArrayDataReference(weight);
        int count = 0;
        for (int i = 0; i < used; i += Vector256<float>.Count)
        {
            nuint at = (nuint)i;
            Vector256<float> px = Vector256.LoadUnsafe(ref xs, at), py = Vector256.LoadUnsafe(ref ys, at), pz = Vector256.LoadUnsafe(ref zs, at);
            Vector256<float> size = Vector256.LoadUnsafe(ref sizes, at), importance = Vector256.LoadUnsafe(ref weights, at);
            Vector256<float> dx = px - eyeX, dy = py - eyeY, dz = pz - eyeZ;
            var squared = dx * dx + dy * dy + dz * dz;
            var inside = Vector256.LessThan(squared * far + flat, importance * importance) | Vector256.LessThan(squared, sure);
            inside &= Vector256.GreaterThan(size, smallest);
            inside &= Vector256.GreaterThan(Beyond(sight.Left, px, py, pz), -size);
            inside &= Vector256.GreaterThan(Beyond(sight.RightSide, px, py, pz), -size);
            inside &= Vector256.GreaterThan(Beyond(sight.Bottom, px, py, pz), -size);
            inside &= Vector256.GreaterThan(Beyond(sight.Top, px, py, pz), -size);
            inside &= Vector256.GreaterThan(Beyond(sight.Far, px, py, pz), -size);
            for (uint bits = inside.ExtractMostSignificantBits(); bits != 0; bits &= bits - 1)
                seen[count++] = i + BitOperations.TrailingZeroCount(bits);
        }
        return count;
    }

    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    private static Vector256<float> Beyond(Vector4 side, Vector256<float> x, Vector256<float> y, Vector256<float> z)
        => x * side.X + y * side.Y + z * side.Z + Vector256.Create(side.W);

    /// <summary>The room for a pose in whole steps, so that cars of different models share theirs.</summary>
    private static int RoomFor(int nodes) => (nodes + PoseStep - 1) / PoseStep * PoseStep;

    private void Keep(NodeMatrices pose)
    {
        if (!sparePoses.TryGetValue(pose.Now.Length, out var spare)) sparePoses.Add(pose.Now.Length, spare = new());
        spare.Push(pose);
    }

    private void Grow(int size)
    {
        size = (size + 7) / 8 * 8;
        int before = things.Length;
        Array.Resize(ref things, size);
        Array.Resize(ref x, size);
        Array.Resize(ref y, size);
        Array.Resize(ref z, size);
        Array.Resize(ref radius, size);
        Array.Resize(ref weight, size);
        radius.AsSpan(before).Fill(Nowhere);
        room.Grow(size);
    }
}
