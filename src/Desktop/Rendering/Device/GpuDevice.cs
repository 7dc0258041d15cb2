using System.Diagnostics;
using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>A thin layer over OpenGL 4.1: textures, targets and passes, and a count of draw calls.</summary>
internal sealed unsafe class GpuDevice(GL gl) : IDisposable
{
    /// <summary>BC3 in sRGB.</summary>
    public const InternalFormat CompressedColours = (InternalFormat)0x8C4F;

    /// <summary>BC1 in sRGB: half as large, without opacity.</summary>
    public const InternalFormat CompressedOpaqueColours = (InternalFormat)0x8C4C;

    /// <summary>BC3 in linear values.</summary>
    public const InternalFormat CompressedValues = (InternalFormat)0x83F3;

    private const int Units = 17;

    /// <summary>
    /// Triangles after which a software rasteriser is told to begin drawing. Until then it keeps them all, sorted by tiles of the picture: some fifty megabytes in a
    /// full street.
    /// </summary>
    private const int MostUnflushed = 10_000;

    /// <summary>
    /// Portions of triangles that may wait for a software rasteriser while the next is being sorted. Without a limit a quick thread piles up a whole picture, and the
    /// rasteriser keeps memory for as many portions as have ever waited at once: a hundred megabytes and more.
    /// </summary>
    private const int MostWaiting = 2;

    /// <summary>Nanoseconds after which the next portion is sorted in any case.</summary>
    private const ulong LongestWait = 1_000_000_000;

    private const TextureParameterName Anisotropy = (TextureParameterName)0x84FE;

    /// <summary>Levels by which a software rasteriser samples images sharper than their size on the screen asks for.</summary>
    private const float SoftwareSharpness = -1;

    /// <summary>What software rasterisers call themselves, on Linux, Windows and macOS.</summary>
    private static readonly string[] Rasterisers = ["llvmpipe", "softpipe", "SwiftShader", "Basic Render", "GDI Generic", "Software Renderer"];

    private readonly uint noCorners = gl.GenVertexArray();
    private readonly uint[] bound = new uint[Units];

    /// <summary>Signals of the portions that a software rasteriser may still be drawing, the oldest first.</summary>
    private readonly Queue<nint> waiting = new(MostWaiting + 1);
    private long partEnd, unflushed;
    private int partStart, next, due;

    public GL Gl { get; } = gl;

    /// <summary>Whether the processor draws, as on a machine without a driver for its graphics card.</summary>
    public bool IsSoftware { get; } = gl.GetStringS(StringName.Renderer) is var name && Rasterisers.Any(name.Contains);

    /// <summary>Whether textures can be compressed. It needs an extension, though every desktop driver has it.</summary>
    public bool CanCompress { get; } = gl.IsExtensionPresent("GL_EXT_texture_compression_s3tc");

    public int DrawCalls { get; private set; }
    public long Triangles { get; private set; }

    /// <summary>Called after each draw call: a driver that meets a shader for the first time may compile for seconds.</summary>
    public Action? WhileBusy { get; set; }

    public static InternalFormat FormatOf(bool isColour) => isColour ? InternalFormat.Srgb8Alpha8 : InternalFormat.Rgba8;

    public void ResetCounts() => (DrawCalls, Triangles) = (0, 0);

    /// <summary>
    /// Begins a part of a view that is drawn over several frames, only to use its shaders: the driver may compile for a tenth of a second at each of them.
    /// </summary>
    /// <param name="first">The first draw call that is made. All are left out once the time is over, but never this one.</param>
    public void BeginPart(int first, double milliseconds)
        => (partStart, partEnd, next, due) = (first, Stopwatch.GetTimestamp() + (long)(milliseconds / 1000 * Stopwatch.Frequency), 0, 0);

    /// <summary>Makes all draw calls again, and answers where the next part begins; 0 where nothing is left.</summary>
    public int EndPart()
    {
        partEnd = 0;
        return due;
    }

    /// <summary>Whether such a part is being drawn, of which nobody sees anything.</summary>
    public bool IsInPart => partEnd != 0;

    /// <summary>Whether the next draw call is to be made.</summary>
    public bool MayDraw()
    {
        if (partEnd == 0) return true;
        int number = next++;
        if (due == 0 && number > partStart && Stopwatch.GetTimestamp() >= partEnd) due = number;
        return due == 0 && number >= partStart;
    }

    public void Count(long triangles)
    {
        DrawCalls++;
        Triangles += triangles;
        if (IsSoftware && (unflushed += triangles) > MostUnflushed)
        {
            unflushed = 0;
            FlushPortion();
        }
        WhileBusy?.Invoke();
    }

    /// <summary>Resets the OpenGL state that the interface, which draws in the same context, leaves behind.</summary>
    public void KnownState()
    {
        Gl.Disable(EnableCap.Blend);
        Gl.Disable(EnableCap.StencilTest);
        Gl.Disable(EnableCap.ScissorTest);
        Gl.Disable(EnableCap.FramebufferSrgb);
        Gl.Disable(EnableCap.Multisample);
        Gl.Disable(EnableCap.DepthClamp);
        Gl.Disable(EnableCap.PolygonOffsetFill);
        Gl.Enable(EnableCap.DepthTest);
        Gl.Enable(EnableCap.CullFace);
        Gl.Enable(EnableCap.TextureCubeMapSeamless);
        Gl.CullFace(TriangleFace.Back);
        Gl.FrontFace(FrontFaceDirection.CW);
        Gl.PolygonMode(TriangleFace.FrontAndBack, PolygonMode.Fill);
        Gl.DepthMask(true);
        Gl.DepthFunc(DepthFunction.Less);
        Gl.ColorMask(true, true, true, true);
        Gl.BlendEquation(BlendEquationModeEXT.FuncAdd);
        Gl.ClearColor(0, 0, 0, 0);
        Gl.BindBuffer(BufferTargetARB.PixelUnpackBuffer, 0);
        Gl.PixelStore(PixelStoreParameter.UnpackRowLength, 0);
        Gl.PixelStore(PixelStoreParameter.UnpackSkipRows, 0);
        Gl.PixelStore(PixelStoreParameter.UnpackSkipPixels, 0);
        Gl.PixelStore(PixelStoreParameter.UnpackAlignment, 4);
        for (uint unit = 0; unit < Units; unit++) Gl.BindSampler(unit, 0);
        Array.Clear(bound);
    }

    public void Bind(int unit, GpuTexture texture)
    {
        if (bound[unit] == texture.Id) return;
        bound[unit] = texture.Id;
        Gl.ActiveTexture(TextureUnit.Texture0 + unit);
        Gl.BindTexture(texture.Kind, texture.Id);
    }

    /// <summary>Binds a texture for the following calls.</summary>
    public void Edit(GpuTexture texture)
    {
        bound[0] = 0;
        Gl.ActiveTexture(TextureUnit.Texture0);
        Gl.BindTexture(texture.Kind, texture.Id);
    }

    /// <summary>Creates a texture to render into. OpenGL 4.1 has no immutable storage, so every level is allocated by an empty upload.</summary>
    public GpuTexture Texture(int width, int height, InternalFormat format, bool isSmooth = false, int layers = 0)
    {
        var texture = new GpuTexture(Gl.GenTexture(), layers > 0 ? TextureTarget.Texture2DArray : TextureTarget.Texture2D, width, height);
        Edit(texture);
        bool isDepth = format is InternalFormat.DepthComponent24 or InternalFormat.DepthComponent16 or InternalFormat.DepthComponent32f;
        var layout = isDepth ? PixelFormat.DepthComponent : PixelFormat.Rgba;
        if (layers > 0) Gl.TexImage3D(texture.Kind, 0, format, (uint)width, (uint)height, (uint)layers, 0, layout, PixelType.Float, null);
        else Gl.TexImage2D(texture.Kind, 0, format, (uint)width, (uint)height, 0, layout, PixelType.Float, null);
        Sample(texture, isSmooth, repeats: false, levels: 1);
        return texture;
    }

    public GpuTexture Cube(int size, InternalFormat format, int levels)
    {
        var texture = new GpuTexture(Gl.GenTexture(), TextureTarget.TextureCubeMap, size, size);
        Edit(texture);
        for (int level = 0; level < levels; level++)
        {
            uint side = (uint)(size >> level);
            for (int face = 0; face < 6; face++)
                Gl.TexImage2D(TextureTarget.TextureCubeMapPositiveX + face, level, format, side, side, 0, PixelFormat.Rgba, PixelType.Float, null);
        }
        Sample(texture, isSmooth: true, repeats: false, levels);
        return texture;
    }

    /// <summary>Creates a texture with four bytes a pixel.</summary>
    public GpuTexture Image(int width, int height, ReadOnlySpan<byte> pixels, bool isColour, bool hasLevels = true)
    {
        var texture = EmptyImage(width, height, hasLevels ? int.Log2(Math.Max(width, height)) + 1 : 1, FormatOf(isColour), isSlanted: false);
        FillRows(texture, 0, 0, height, pixels, FormatOf(isColour));
        if (hasLevels) Gl.GenerateMipmap(texture.Kind);
        return texture;
    }

    /// <summary>
    /// Allocates such a texture with its mipmaps. <paramref name="isSlanted"/> asks for anisotropic filtering, which keeps receding roads sharp.
    /// </summary>
    public GpuTexture EmptyImage(int width, int height, int levels, InternalFormat format, bool isSlanted = true)
    {
        var texture = new GpuTexture(Gl.GenTexture(), TextureTarget.Texture2D, width, height)
        {
            Traits = new(format, levels > 1, int.IsPow2(width), int.IsPow2(height), 0),
        };
        Edit(texture);
        Sample(texture, isSmooth: true, repeats: true, levels);
        // An extension until 4.6, but every driver has it. A software rasteriser samples every repetition of a tiled texture up to the horizon, which takes minutes.
        // There a sharper level has to do, whose coarser pixels later pictures even out: else setts would smear to streaks some steps away.
        if (levels > 1 && isSlanted)
        {
            if (IsSoftware) Gl.TexParameter(texture.Kind, TextureParameterName.TextureLodBias, SoftwareSharpness);
            else Gl.TexParameter(texture.Kind, Anisotropy, 8f);
            // PERF: nobody sees where bumps and roughness change from one level to the next, and to blend two levels takes a rasteriser twice as long.
            if (IsSoftware && format is CompressedValues or InternalFormat.Rgba8)
                Gl.TexParameter(texture.Kind, TextureParameterName.TextureMinFilter, (int)GLEnum.LinearMipmapNearest);
        }
        for (int level = 0; level < levels; level++)
        {
            uint across = (uint)Math.Max(1, width >> level), down = (uint)Math.Max(1, height >> level);
            Gl.TexImage2D(texture.Kind, level, format, across, down, 0, PixelFormat.Rgba, PixelType.UnsignedByte, null);
        }
        return texture;
    }

    /// <summary>Lets shaders read two channels of a texture in each other's place.</summary>
    public void Exchange(GpuTexture texture, int first, int second)
    {
        texture.Traits = texture.Traits with { Swizzle = first * 4 + second };
        Edit(texture);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureSwizzleR + first, (int)PixelFormat.Red + second);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureSwizzleR + second, (int)PixelFormat.Red + first);
    }

    /// <param name="format">That of the image.</param>
    public void FillRows(GpuTexture image, int level, int firstRow, int rows, ReadOnlySpan<byte> data, InternalFormat format)
    {
        Edit(image);
        uint width = (uint)Math.Max(1, image.Width >> level);
        if (format is CompressedColours or CompressedOpaqueColours or CompressedValues)
            Gl.CompressedTexSubImage2D(image.Kind, level, 0, firstRow, width, (uint)rows, format, (uint)data.Length, data);
        else Gl.TexSubImage2D(image.Kind, level, 0, firstRow, width, (uint)rows, PixelFormat.Rgba, PixelType.UnsignedByte, data);
    }

    public void Sample(GpuTexture texture, bool isSmooth, bool repeats, int levels)
    {
        int near = (int)(isSmooth ? GLEnum.Linear : GLEnum.Nearest);
        int wrap = (int)(repeats ? GLEnum.Repeat : GLEnum.ClampToEdge);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureMagFilter, near);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureMinFilter, levels > 1 ? (int)GLEnum.LinearMipmapLinear : near);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureWrapS, wrap);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureWrapT, wrap);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureWrapR, wrap);
        Gl.TexParameter(texture.Kind, TextureParameterName.TextureMaxLevel, levels - 1);
    }

    public GpuTarget Target(GpuTexture? depth, params ReadOnlySpan<GpuTexture> colours)
    {
        var size = colours.Length > 0 ? colours[0] : depth!;
        var target = new GpuTarget(Gl.GenFramebuffer(), size.Width, size.Height);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Id);
        if (depth != null) Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, depth.Kind, depth.Id, 0);
        Span<GLEnum> buffers = stackalloc GLEnum[colours.Length];
        for (int i = 0; i < colours.Length; i++)
        {
            buffers[i] = GLEnum.ColorAttachment0 + i;
            Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0 + i, colours[i].Kind, colours[i].Id, 0);
        }
        fixed (GLEnum* start = buffers) Gl.DrawBuffers((uint)buffers.Length, start);
        if (colours.Length == 0) Gl.ReadBuffer(ReadBufferMode.None);
        return target;
    }

    /// <summary>One layer of an array of shadow maps.</summary>
    public GpuTarget DepthLayer(GpuTexture maps, int layer)
    {
        var target = new GpuTarget(Gl.GenFramebuffer(), maps.Width, maps.Height);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Id);
        Gl.FramebufferTextureLayer(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, maps.Id, 0, layer);
        Gl.DrawBuffer(DrawBufferMode.None);
        Gl.ReadBuffer(ReadBufferMode.None);
        return target;
    }

    /// <summary>One face of a cube map, with a depth buffer.</summary>
    public GpuTarget CubeFace(GpuTexture cube, int face, GpuTexture depth)
    {
        var target = new GpuTarget(Gl.GenFramebuffer(), cube.Width, cube.Height);
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Id);
        Gl.FramebufferTexture2D(
            FramebufferTarget.Framebuffer, FramebufferAttachment.ColorAttachment0, TextureTarget.TextureCubeMapPositiveX + face, cube.Id, 0);
        Gl.FramebufferTexture2D(FramebufferTarget.Framebuffer, FramebufferAttachment.DepthAttachment, depth.Kind, depth.Id, 0);
        return target;
    }

    public void Begin(GpuTarget target)
    {
        Gl.BindFramebuffer(FramebufferTarget.Framebuffer, target.Id);
        Gl.Viewport(0, 0, (uint)target.Width, (uint)target.Height);
    }

    /// <summary>Runs a full-screen pass: one triangle that is larger than the screen.</summary>
    public void Fill(GpuTarget target, ShaderProgram shader)
    {
        Begin(target);
        Fill(shader);
    }

    /// <summary>Binds an empty vertex array, for shaders that generate their vertices.</summary>
    public void BindNoCorners() => Gl.BindVertexArray(noCorners);

    public void Fill(ShaderProgram shader)
    {
        if (!MayDraw()) return;
        shader.Use();
        BindNoCorners();
        Gl.DrawArrays(PrimitiveType.Triangles, 0, 3);
        Count(1);
    }

    public void Upload<T>(BufferTargetARB kind, uint buffer, ReadOnlySpan<T> data) where T : unmanaged
    {
        Gl.BindBuffer(kind, buffer);
        // Fresh memory each time, so the driver need not wait until the last frame has been drawn.
        Gl.BufferData(kind, (nuint)(Math.Max(data.Length, 1) * sizeof(T)), null, BufferUsageARB.StreamDraw);
        if (data.Length > 0) Gl.BufferSubData(kind, 0, data);
    }

    public void Dispose()
    {
        while (waiting.TryDequeue(out nint signal)) Gl.DeleteSync(signal);
        Gl.DeleteVertexArray(noCorners);
    }

    public void Delete(GpuTexture texture) => Gl.DeleteTexture(texture.Id);

    public void Delete(GpuTarget target) => Gl.DeleteFramebuffer(target.Id);

    /// <summary>Lets a software rasteriser begin with what was sorted last, and waits while it has too much before that.</summary>
    private void FlushPortion()
    {
        waiting.Enqueue(Gl.FenceSync(SyncCondition.SyncGpuCommandsComplete, SyncBehaviorFlags.None));
        Gl.Flush();
        if (waiting.Count <= MostWaiting) return;
        nint oldest = waiting.Dequeue();
        Gl.ClientWaitSync(oldest, SyncObjectMask.Bit, LongestWait);
        Gl.DeleteSync(oldest);
    }
}
