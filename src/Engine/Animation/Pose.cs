using System.Numerics;

namespace Halyard.Engine.Animation;

/// <summary>How the bones of a rig are turned against their parents, and how far the movers are from their rest.</summary>
internal sealed class Pose(int bones, int movers)
{
    public readonly Quaternion[] Turns = new Quaternion[bones];
    public readonly Vector3[] Shifts = new Vector3[movers];

    /// <summary>Begins a weighted sum, which ends with <see cref="Normalize"/>.</summary>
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
