using System.Numerics;
using System.Runtime.InteropServices;

namespace Halyard.Engine.Models;

/// <summary>A vertex in the layout of the vertex buffers.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex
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
