using System.Numerics;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>
/// A per-frame texture buffer with everything that shaders look up by index: transforms, joints, lamps. It is filled in memory while the frame is
/// prepared and uploaded in one go. OpenGL 4.1 has no storage buffers and promises little for buffer textures, so it is an ordinary wide texture.
/// </summary>
internal sealed unsafe class DataStream
{
    /// <summary>Width of the texture; the shaders have the same constant.</summary>
    private const int Width = 1024;

    /// <summary>Rows that suffice for a full street. More would be made in the middle of a fight, with a new texture.</summary>
    private const int UsualRows = 128;

    private Vector4[] values = new Vector4[Width * UsualRows];
    private GpuTexture? texture;

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    /// <summary>Allocates values; the index of the first is the old <see cref="Count"/>.</summary>
    public Span<Vector4> Add(int count)
    {
        int first = Count;
        Count += count;
        if (Count > values.Length) Array.Resize(ref values, Math.Max(values.Length * 2, (Count + Width - 1) / Width * Width));
        return values.AsSpan(first, count);
    }

    /// <summary>Writes a matrix for row vectors as three values, a column each.</summary>
    public static void Write(Span<Vector4> into, in Matrix4x4 m)
    {
        into[0] = new(m.M11, m.M21, m.M31, m.M41);
        into[1] = new(m.M12, m.M22, m.M32, m.M42);
        into[2] = new(m.M13, m.M23, m.M33, m.M43);
    }

    public GpuTexture Upload(GpuDevice gpu)
    {
        int rows = values.Length / Width;
        if (texture == null || texture.Height < rows)
        {
            if (texture != null) gpu.Delete(texture);
            texture = gpu.Texture(Width, rows, InternalFormat.Rgba32f);
        }
        int used = Math.Max(1, (Count + Width - 1) / Width);
        gpu.Edit(texture);
        fixed (Vector4* start = values)
            gpu.Gl.TexSubImage2D(texture.Kind, 0, 0, 0, Width, (uint)used, PixelFormat.Rgba, PixelType.Float, start);
        return texture;
    }

    public void Delete(GpuDevice gpu)
    {
        if (texture != null) gpu.Delete(texture);
        texture = null;
    }
}
