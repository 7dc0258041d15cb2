/*
 * Bundles a colour texture, an optional depth texture and the framebuffer that draws into them;
 * all are created together and stay until Delete gives them back.
 */
using Halyard.Desktop.Rendering.Device;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering;

/// <summary>The texture of a camera's render target.</summary>
internal sealed class DrawnTarget
{
    /// <summary>
    /// Null without depth; kept only so that Delete can reach it.
    /// </summary>
    private readonly GpuTexture? depth;

    public DrawnTarget(GpuDevice gpu, int width, int height, bool hasDepth = true)
    {
        Colour = gpu.Texture(width, height, InternalFormat.Rgba8, isSmooth: true);
        if (hasDepth) depth = gpu.Texture(width, height, InternalFormat.DepthComponent24);
        Target = gpu.Target(depth, Colour);
    }

    public GpuTexture Colour { get; }
    public GpuTarget Target { get; }
    public long LastUsed { get; set; }

    public void Delete(GpuDevice gpu)
    {
        gpu.Delete(Target);
        gpu.Delete(Colour);
        if (depth != null) gpu.Delete(depth);
    }
}
