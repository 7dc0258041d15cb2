using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>
/// Inertial blending between two animations. The new one plays at once; the old pose's offset from it, and the rate at which that changed, decay like
/// a damped spring. A transition that interrupts another one needs no special care.
/// </summary>
internal sealed class EasedSwitch(int bones, int movers)
{
    /// <summary>Number of time units after which the offset is no longer visible.</summary>
    private const float End = 9;

    private readonly Vector3[] turns = new Vector3[bones];
    private readonly Vector3[] turnRates = new Vector3[bones];
    private readonly Vector3[] shifts = new Vector3[movers];
    private readonly Vector3[] shiftRates = new Vector3[movers];
    private float rate;

    /// <summary>Starts a blend from two consecutive poses of the old animation to two of the new one.</summary>
    public void Start(Pose oldBefore, Pose oldNow, Pose newNow, Pose newNext, float delta, float seconds)
    {
        // A critically damped spring loses nine tenths of its offset in about four of its time units.
        rate = 4 / MathF.Max(seconds, 0.001f);
        float perSecond = delta > 0 ? 1 / delta : 0;
        for (int i = 0; i < turns.Length; i++)
        {
            turns[i] = Way(newNow.Turns[i], oldNow.Turns[i]);
            turnRates[i] = (Way(oldBefore.Turns[i], oldNow.Turns[i]) - Way(newNow.Turns[i], newNext.Turns[i])) * perSecond;
        }
        for (int i = 0; i < shifts.Length; i++)
        {
            shifts[i] = oldNow.Shifts[i] - newNow.Shifts[i];
            shiftRates[i] = (oldNow.Shifts[i] - oldBefore.Shifts[i] - newNext.Shifts[i] + newNow.Shifts[i]) * perSecond;
        }
    }

    public void Stop() => rate = 0;

    /// <summary>Adds the remaining offset of the old animation at a time after the switch.</summary>
    public void AddTo(Pose pose, float seconds)
    {
        float units = rate * seconds;
        if (rate == 0 || units > End) return;
        float fade = MathF.Exp(-units);
        float left = fade * (1 + units), pushed = fade * seconds;
        for (int i = 0; i < turns.Length; i++)
        {
            var way = turns[i] * left + turnRates[i] * pushed;
            float angle = way.Length();
            if (angle < 1e-4f) continue;
            (float sine, float cosine) = MathF.SinCos(angle / 2);
            pose.Turns[i] = new Quaternion(way * (sine / angle), cosine) * pose.Turns[i];
        }
        for (int i = 0; i < shifts.Length; i++) pose.Shifts[i] += shifts[i] * left + shiftRates[i] * pushed;
    }

    /// <summary>The rotation vector from one quaternion to another: an axis whose length is the angle.</summary>
    private static Vector3 Way(Quaternion from, Quaternion to)
    {
        var turn = to * Quaternion.Conjugate(from);
        if (turn.W < 0) turn = -turn;
        var axis = new Vector3(turn.X, turn.Y, turn.Z);
        float sine = axis.Length();
        return sine < 1e-6f ? Vector3.Zero : axis * (2 * MathF.Atan2(sine, turn.W) / sine);
    }
}
