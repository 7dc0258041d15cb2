using System.Numerics;
using System.Runtime.InteropServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>A baked light map of all street lamps on the ground, for streets too far away to light with single lamps.</summary>
internal sealed class LampPlan(GpuDevice gpu)
{
    private const int Size = 1024;

    /// <summary>Radius in metres round a lamp's foot beyond which its light is not worth a pixel.</summary>
    private const float Reach = 16;

    /// <summary>Positions of the baked lamps. Not the component, which would keep its whole scene in memory.</summary>
    private Vector3[]? shown;

    public GpuTexture Texture { get; } = gpu.Texture(Size, Size, InternalFormat.RG16f, isSmooth: true);

    /// <summary>The square that the map covers, for the shader: least x and z, and one over its side; all 0 without lamps.</summary>
    public static Vector4 Frame(DistantLamps? lamps)
    {
        if (lamps is not { Places.Length: > 0 }) return default;
        Vector3 least = lamps.Places[0], most = least;
        foreach (var place in lamps.Places) (least, most) = (Vector3.Min(least, place), Vector3.Max(most, place));
        float side = MathF.Max(most.X - least.X, most.Z - least.Z) + 2 * Reach;
        return new(least.X - Reach, least.Z - Reach, 1 / side, 0);
    }

    public void Follow(DistantLamps? lamps, Vector4 frame)
    {
        if (shown == lamps?.Places) return;
        shown = lamps?.Places;
        if (lamps == null) return;
        // Eight megabytes, which are free again at once.
        using var room = new NativeBuffer(Size * Size * Marshal.SizeOf<Vector2>());
        var light = MemoryMarshal.Cast<byte, Vector2>(room.Span);
        light.Clear();
        foreach (var place in lamps.Places) Add(light, place, frame);
        gpu.Edit(Texture);
        gpu.Gl.TexSubImage2D<Vector2>(Texture.Kind, 0, 0, 0, Size, Size, PixelFormat.RG, PixelType.Float, light);
    }

    /// <summary>Adds a lamp. Each texel holds its light and the height of the lamp, above which it is dark.</summary>
    private static void Add(Span<Vector2> light, Vector3 lamp, Vector4 frame)
    {
        const float height = 5.8f;
        float scale = frame.Z * Size, x = (lamp.X - frame.X) * scale - 0.5f, z = (lamp.Z - frame.Y) * scale - 0.5f, reach = Reach * scale;
        for (int row = Math.Max((int)(z - reach), 0); row <= Math.Min((int)(z + reach), Size - 1); row++)
            for (int column = Math.Max((int)(x - reach), 0); column <= Math.Min((int)(x + reach), Size - 1); column++)
            {
                float away = new Vector2(column - x, row - z).Length() / scale;
                if (away >= Reach) continue;
                float way2 = away * away + height * height, edge = 1 - away / Reach;
                ref var point = ref light[row * Size + column];
                point = new(point.X + 80 * height / (way2 * MathF.Sqrt(way2)) * edge, lamp.Y);
            }
    }
}
