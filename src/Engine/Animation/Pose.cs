using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>Local rotations of a rig's bones, and offsets of the few that also move.</summary>
internal sealed class Pose(int bones, int movers)
{
    public readonly Quaternion[] Turns = new Quaternion[bones];
    public readonly Vector3[] Shifts = new Vector3[movers];

    /// <summary>Zeroes the pose for a weighted sum, which ends with <see cref="Normalize"/>.</summary>
    public void Clear()
    {
        Array.Clear(Turns);
        Array.Clear(Shifts);
    }

    public void Normalize()
    {
        foreach (ref var turn in Turns.AsSpan())
        {
            float length = turn.LengthSquared();
            turn = length > 1e-8f ? turn * (1 / MathF.Sqrt(length)) : Quaternion.Identity;
        }
    }
}
