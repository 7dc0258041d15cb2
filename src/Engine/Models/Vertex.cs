using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Models;

/// <summary>A vertex in the layout of the vertex buffers.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Vertex(Vector3 position, Vector3 normal, Vector2 texcoord, Vector4 colour, byte paint = 0)
{
    public Vector3 Position = position;

    /// <summary>Packed normal with ten bits for each axis, and in the upper two bits the paint: 1 for the first, -1 for the second.</summary>
    public int Normal = PackNormal(normal, paint);

    public Vector2 Texcoord = texcoord;
    public uint Colour = Numbers.PackShares(colour);

    private static int PackNormal(Vector3 n, byte paint)
    {
        static int Part(float value) => (int)MathF.Round(Math.Clamp(value, -1, 1) * 511) & 1023;
        return Part(n.X) | Part(n.Y) << 10 | Part(n.Z) << 20 | (paint == 2 ? -1 : paint) << 30;
    }
}
