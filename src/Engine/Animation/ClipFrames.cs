using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>The sampled poses of a clip at a fixed rate, laid out frame by frame, so that reading one touches little memory.</summary>
internal sealed class ClipFrames(Rig rig, int count, Quaternion[] turns, Vector3[] shifts)
{
    /// <summary>Adds the pose at a fraction of the clip, 0 to 1, to a weighted sum.</summary>
    public void AddTo(Pose pose, float share, float weight, bool isMirrored)
    {
        float at = Math.Clamp(share, 0, 1) * (count - 1);
        int frame = Math.Min((int)at, count - 2);
        float between = at - frame;
        float first = weight * (1 - between), second = weight * between;
        int bones = rig.Count, movers = rig.Movers.Length;
        var before = turns.AsSpan(frame * bones, bones);
        var after = turns.AsSpan((frame + 1) * bones, bones);
        var sums = pose.Turns.AsSpan(0, bones);
        if (isMirrored) AddMirrored(sums, before, after, first, second);
        else
        {
            for (int i = 0; i < sums.Length; i++) Add(ref sums[i], before[i] * first + after[i] * second);
        }

        var shiftsBefore = shifts.AsSpan(frame * movers, movers);
        var shiftsAfter = shifts.AsSpan((frame + 1) * movers, movers);
        for (int i = 0; i < movers; i++)
        {
            var shift = shiftsBefore[i] * first + shiftsAfter[i] * second;
            pose.Shifts[i] += isMirrored ? shift with { X = -shift.X } : shift;
        }
    }

    private void AddMirrored(Span<Quaternion> sums, Span<Quaternion> before, Span<Quaternion> after, float first, float second)
    {
        for (int i = 0; i < sums.Length; i++)
        {
            int other = rig.Mirror[i];
            var turn = before[other] * first + after[other] * second;
            Add(ref sums[i], new(turn.X, -turn.Y, -turn.Z, turn.W));
        }
    }

    /// <summary>Adds a quaternion or its negative: both are the same rotation, but would cancel each other out in a sum.</summary>
    private static void Add(ref Quaternion sum, Quaternion turn) => sum = Quaternion.Dot(sum, turn) < 0 ? sum - turn : sum + turn;
}
