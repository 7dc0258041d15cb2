using System.Numerics;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>Node matrices of a model in this frame and the last, for motion vectors.</summary>
/// <param name="count">Nodes that it has room for.</param>
internal sealed class NodeMatrices(int count)
{
    public Matrix4x4[] Now { get; private set; } = new Matrix4x4[count];
    public Matrix4x4[] Before { get; private set; } = new Matrix4x4[count];

    /// <summary>The frame to which <see cref="Now"/> belongs.</summary>
    public long Frame { get; private set; } = -2;

    public void Follow(ReadOnlySpan<Matrix4x4> nodes, long frame)
    {
        if (frame == Frame) return;
        bool isFollowing = frame == Frame + 1;
        (Now, Before) = (Before, Now);
        nodes[..Math.Min(nodes.Length, Now.Length)].CopyTo(Now);
        // Nobody saw it a frame ago: it stood where it stands.
        if (!isFollowing) Now.CopyTo(Before, 0);
        Frame = frame;
    }

    /// <summary>Marks the pose as new, for the next thing that reuses it.</summary>
    public void Forget() => Frame = -2;
}
