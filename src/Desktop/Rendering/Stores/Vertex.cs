using System.Numerics;
using System.Runtime.InteropServices;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Vertex layout.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Vertex
{
    public Vector3 Position;

    /// <summary>Packed normal with ten bits for each axis, and in the upper two bits the paint: 1 for the first, -1 for the second.</summary>
    public int Normal;

    public Vector2 Texcoord;
    public uint Colour;

    public static int PackNormal(Vector3 n, byte paint)
    {
        static int Part(float value) => (int)MathF.Round(Math.Clamp(value, -1, 1) * 511) & 1023;
        return Part(n.X) | Part(n.Y) << 10 | Part(n.Z) << 20 | (paint == 2 ? -1 : paint) << 30;
    }
}

/// <summary>Vertex data for skinning and morph targets.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Deformation
{
    public uint Joints;
    public uint Weights;

    /// <summary>Index of its morph target offsets, -1 where it has none.</summary>
    public int Shapes;
}
