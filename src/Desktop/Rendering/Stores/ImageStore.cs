using System.Runtime.CompilerServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Uploads and caches textures. Those of models stay; any other is evicted when it was not seen for long.</summary>
internal sealed class ImageStore(GpuDevice gpu, Log log) : Store<StoredImage>(KeptSeconds)
{
    private const double KeptSeconds = 120;

    /// <summary>Number of images at the head of the queue that are decoded in parallel.</summary>
    private const int Decoders = 6;

    private readonly ConditionalWeakTable<Image, StoredImage> images = [];
    private readonly ConditionalWeakTable<RenderTarget, StrongBox<bool>> onlyOnSurfaces = [];
    private readonly BufferPool buffers = new();
    private int expected;

    /// <summary>Textures of cameras' render targets.</summary>
    public Dictionary<RenderTarget, GpuTexture> CameraPictures { get; } = [];

    public GpuTexture White { get; } = gpu.Image(1, 1, [255, 255, 255, 255], isColour: false, hasLevels: false);

    /// <summary>A flat normal map.</summary>
    public GpuTexture Flat { get; } = gpu.Image(1, 1, [128, 128, 255, 255], isColour: false, hasLevels: false);

    private GpuTexture Missing { get; } = gpu.Image(
        2, 2, [255, 0, 220, 255, 20, 0, 20, 255, 20, 0, 20, 255, 255, 0, 220, 255], isColour: true, hasLevels: false);

    public StoredImage Find(Image image) => images.GetValue(image, static image => new(image));

    /// <summary>Uploads the textures of a new model before it is first seen: a large one would slow down that frame.</summary>
    public void Expect(Material material)
    {
        if (material.CameraPicture is { } target) onlyOnSurfaces.TryAdd(target, new(true));
        if (material is { Surface: Surface.Cutout, ColourImage: { } cutout }) Find(cutout).HasHoles = true;
        foreach (var image in (ReadOnlySpan<Image?>)[material.ColourImage, material.NormalImage, material.RoughnessImage, material.GlowImage])
            if (image is { IsFromFile: true }) Expect(Find(image));
    }

    /// <summary>Uploads those that a growing list has gained.</summary>
    public void Expect(IReadOnlyList<Image> pictures)
    {
        while (expected < pictures.Count) Expect(Find(pictures[expected++]));
    }

    /// <summary>Whether a render target is shown by a material, and was never requested by the interface.</summary>
    public bool IsOnlyOnSurfaces(RenderTarget target) => onlyOnSurfaces.TryGetValue(target, out var only) && only.Value;

    /// <summary>The texture of a render target, for the interface; null before its first picture.</summary>
    public GpuTexture? Lend(RenderTarget target)
    {
        onlyOnSurfaces.GetValue(target, static _ => new()).Value = false;
        return CameraPictures.GetValueOrDefault(target);
    }

    /// <summary>Waits until the next image is decoded. False where that takes longer than some milliseconds, or where there is none.</summary>
    public bool AwaitNext(double milliseconds)
        => Queue is [{ Decoding: { } decoding }, ..] && Task.WaitAny([decoding], TimeSpan.FromMilliseconds(milliseconds)) >= 0;

    public override void Delete()
    {
        base.Delete();
        buffers.Clear();
        gpu.Delete(White);
        gpu.Delete(Flat);
        gpu.Delete(Missing);
    }

    protected override bool Send(StoredImage stored, bool waits)
    {
        for (int i = 0; i < Math.Min(Queue.Count, Decoders); i++)
            if (Queue[i] is { NeedsDecoding: true, Decoding: null } ahead) ahead.Decoding = Decode(ahead);
        if (stored.Decoding is not { } decoding) Finish(stored, Make(stored.Image));
        else if (!decoding.IsCompleted && !waits) return false;
        else SendStrip(stored, decoding);
        if (stored.IsReady && Queue.Count == 1) buffers.Clear();
        return true;
    }

    protected override void Free(StoredImage stored)
    {
        if (stored.Texture is { } texture && texture != Missing) gpu.Delete(texture);
        if (stored.Unfinished is { } unfinished) gpu.Delete(unfinished);
        (stored.Texture, stored.Unfinished, stored.Decoding) = (null, null, null);
    }

    private Task<MipChain> Decode(StoredImage stored)
    {
        bool canCompress = gpu.CanCompress && stored.Image.IsFromFile && !stored.HasHoles;
        return Task.Run(() => new MipChain(stored.Image, canCompress, buffers));
    }

    private void SendStrip(StoredImage stored, Task<MipChain> decoding)
    {
        var image = stored.Image;
        MipChain chain;
        try
        {
            chain = decoding.GetAwaiter().GetResult();
        }
        catch (Exception error)
        {
            log.Error($"The picture \"{image.Name}\" can't be decoded; something striking is shown instead.", error);
            Finish(stored, Missing);
            return;
        }
        if (stored.Unfinished is not { } texture)
        {
            stored.Unfinished = texture = gpu.EmptyImage(image.Width, image.Height, chain.Levels, chain.Format);
            if (chain.FinestChannel != MipChain.Opacity) gpu.Exchange(texture, chain.FinestChannel, MipChain.Opacity);
        }
        var strip = chain.TakeStrip(out int level, out int firstRow, out int rows);
        gpu.FillRows(texture, level, firstRow, rows, strip, chain.Format);
        if (!chain.IsTaken) return;
        stored.Unfinished = null;
        Finish(stored, texture);
        image.Unload();
    }

    private void Finish(StoredImage stored, GpuTexture texture)
    {
        Free(stored);
        stored.Texture = texture;
    }

    private GpuTexture Make(Image image)
    {
        if (image.Width > 0 && image.Height > 0 && image.Pixels.Length >= image.Width * image.Height * 4)
            return gpu.Image(image.Width, image.Height, image.Pixels, image.Use == ImageUse.Colour, hasLevels: false);
        log.Error($"The picture \"{image.Name}\" holds {image.Pixels.Length} bytes for {image.Width} x {image.Height} pixels; "
            + "something striking is shown instead.");
        return Missing;
    }
}
