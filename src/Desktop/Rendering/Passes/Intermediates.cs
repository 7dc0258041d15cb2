/*
 * Allocates the textures and framebuffers that the passes draw into, and owns them until Delete.
 * The constructor gets textures from Make and framebuffers from Keep, which also enter them in the
 * two lists that Delete walks. Colour, Depth and Light are attached to more than one target, so
 * what is drawn through one is there for the next. The size is fixed at construction; another size
 * needs another object.
 */
using Halyard.Desktop.Rendering.Device;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Passes;

/// <summary>Intermediate render targets, all of one size or a fraction of it.</summary>
internal sealed class Intermediates
{
    public const int BloomLevels = 6;

    private readonly GpuDevice gpu;
    private readonly List<GpuTexture> textures = [];
    private readonly List<GpuTarget> targets = [];

    public Intermediates(GpuDevice gpu, int width, int height)
    {
        this.gpu = gpu;
        (Width, Height) = (width, height);
        // Make reads Width and Height, so both have to be set before this first texture.
        Colour = Make(InternalFormat.Rgba8);
        Normal = Make(InternalFormat.RG16);
        Surface = Make(InternalFormat.Rgba8);
        Motion = Make(InternalFormat.RG16f);
        Depth = Make(InternalFormat.DepthComponent24);
        DepthCopy = Make(InternalFormat.DepthComponent24);
        Light = Make(InternalFormat.Rgba16f, isSmooth: true);
        SoftRaw = Make(InternalFormat.Rgba16f, part: 2);
        Soft = Make(InternalFormat.Rgba16f, part: 2);
        Glow = Make(InternalFormat.R11fG11fB10f, part: 2, isSmooth: true);
        GeometryTarget = Keep(gpu.Target(Depth, Colour, Normal, Surface, Motion));
        // No depth is attached here, so no depth test rejects anything, and the Depth texture can
        // be read while Colour is drawn to.
        DecalTarget = Keep(gpu.Target(null, Colour));
        DepthCopyTarget = Keep(gpu.Target(DepthCopy));
        SoftTarget = Keep(gpu.Target(null, SoftRaw, Glow));
        BlurTarget = Keep(gpu.Target(null, Soft));
        LightTarget = Keep(gpu.Target(null, Light));
        // Light once more, now with the depth of the geometry, so that what is drawn lands on the
        // lit picture and is hidden by nearer solid things.
        SeeThroughTarget = Keep(gpu.Target(Depth, Light));
        for (int i = 0; i < 2; i++)
        {
            Past[i] = Make(InternalFormat.Rgba16f, isSmooth: true);
            PastTargets[i] = Keep(gpu.Target(null, Past[i]));
        }
        for (int i = 0; i < BloomLevels; i++)
        {
            // The divisor doubles with each level, from 2 to 64: 1920 x 1080 gives 960 x 540 first
            // and 30 x 16 last.
            Blooms[i] = Make(InternalFormat.R11fG11fB10f, part: 2 << i, isSmooth: true);
            BloomTargets[i] = Keep(gpu.Target(null, Blooms[i]));
        }
    }

    public int Width { get; }
    public int Height { get; }
    public GpuTexture Colour { get; }
    public GpuTexture Normal { get; }
    public GpuTexture Surface { get; }
    public GpuTexture Motion { get; }
    public GpuTexture Depth { get; }

    /// <summary>A copy of the depth buffer for transparent things, which are tested against the buffer itself.</summary>
    public GpuTexture DepthCopy { get; }

    public GpuTexture Light { get; }
    public GpuTexture SoftRaw { get; }
    public GpuTexture Soft { get; }
    public GpuTexture Glow { get; }

    /// <summary>The smoothed pictures of this frame and the last one. Until this frame's is drawn, its texture is free for others.</summary>
    public GpuTexture[] Past { get; } = new GpuTexture[2];

    public GpuTexture[] Blooms { get; } = new GpuTexture[BloomLevels];
    public GpuTarget GeometryTarget { get; }
    public GpuTarget DecalTarget { get; }
    public GpuTarget DepthCopyTarget { get; }
    public GpuTarget SoftTarget { get; }
    public GpuTarget BlurTarget { get; }
    public GpuTarget LightTarget { get; }
    public GpuTarget SeeThroughTarget { get; }
    public GpuTarget[] PastTargets { get; } = new GpuTarget[2];
    public GpuTarget[] BloomTargets { get; } = new GpuTarget[BloomLevels];

    /// <summary>
    /// Both rectangles have the full size, so this suits only targets whose textures are not a
    /// fraction of it. OpenGL allows no filter but Nearest when depth is copied. The two
    /// framebuffer bindings stay changed afterwards, so a target must be bound again before
    /// drawing.
    /// </summary>
    public void Copy(GpuTarget from, GpuTarget to, ClearBufferMask what)
    {
        var gl = gpu.Gl;
        gl.BindFramebuffer(FramebufferTarget.ReadFramebuffer, from.Id);
        gl.BindFramebuffer(FramebufferTarget.DrawFramebuffer, to.Id);
        gl.BlitFramebuffer(0, 0, Width, Height, 0, 0, Width, Height, what, BlitFramebufferFilter.Nearest);
    }

    public void Delete()
    {
        // Framebuffers go first, while the textures attached to them still exist. A texture shared
        // by several targets is in its list only once, as only Make adds to it.
        foreach (var target in targets) gpu.Delete(target);
        foreach (var texture in textures) gpu.Delete(texture);
    }

    private GpuTexture Make(InternalFormat format, int part = 1, bool isSmooth = false)
    {
        // The division rounds down, and a texture must not have a side of 0: a height of 40 with
        // part 64 would give 0 and becomes 1.
        var texture = gpu.Texture(Math.Max(1, Width / part), Math.Max(1, Height / part), format, isSmooth);
        textures.Add(texture);
        return texture;
    }

    private GpuTarget Keep(GpuTarget target)
    {
        targets.Add(target);
        return target;
    }
}
