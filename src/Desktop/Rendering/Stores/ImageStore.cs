using System.Runtime.CompilerServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Pictures on the graphics card. Those of models stay; any other goes when nobody has seen it for long.</summary>
internal sealed class ImageStore(GpuDevice gpu, Log log) : Store<StoredImage>(KeptFrames)
{
    private const int KeptFrames = 7200;

    private readonly ConditionalWeakTable<Image, StoredImage> images = [];
    private readonly ConditionalWeakTable<RenderTarget, StrongBox<bool>> onlyOnSurfaces = [];

    /// <summary>What other eyes have drawn.</summary>
    public Dictionary<RenderTarget, GpuTexture> CameraPictures { get; } = [];

    public GpuTexture White { get; } = gpu.Image(1, 1, [255, 255, 255, 255], isColour: false, hasLevels: false);

    /// <summary>A normal map without bumps.</summary>
    public GpuTexture Flat { get; } = gpu.Image(1, 1, [128, 128, 255, 255], isColour: false, hasLevels: false);

    private GpuTexture Missing { get; } = gpu.Image(
        2, 2, [255, 0, 220, 255, 20, 0, 20, 255, 20, 0, 20, 255, 255, 0, 220, 255], isColour: true, hasLevels: false);

    public StoredImage Find(Image image) => images.GetValue(image, static image => new(image));

    /// <summary>Sends the pictures of a new model before anybody sees it: a large one would cost the frame of the first sight.</summary>
    public void Expect(Material material)
    {
        if (material.CameraPicture is { } target) onlyOnSurfaces.TryAdd(target, new(true));
        foreach (var image in (ReadOnlySpan<Image?>)[material.ColourImage, material.NormalImage, material.RoughnessImage, material.GlowImage])
            if (image is { IsFromFile: true }) Use(Find(image), frame: 0);
    }

    /// <summary>Whether a material shows what an eye draws, and the interface has never asked for it.</summary>
    public bool IsOnlyOnSurfaces(RenderTarget target) => onlyOnSurfaces.TryGetValue(target, out var only) && only.Value;

    /// <summary>The texture that an eye has drawn, for the interface; none before its first picture.</summary>
    public GpuTexture? Lend(RenderTarget target)
    {
        onlyOnSurfaces.GetValue(target, static _ => new()).Value = false;
        return CameraPictures.GetValueOrDefault(target);
    }

    public void Delete()
    {
        foreach (var stored in Present) Free(stored);
        Present.Clear();
        gpu.Delete(White);
        gpu.Delete(Flat);
        gpu.Delete(Missing);
    }

    protected override void Send(StoredImage stored)
    {
        if (stored.Texture != null) Free(stored);
        stored.Texture = Make(stored.Image);
        stored.SentVersion = stored.Image.Version;
        // Palettes are small, and are looked at whenever a new mesh comes.
        if (stored.Image.IsSmooth) stored.Image.Unload();
    }

    protected override void Free(StoredImage stored)
    {
        if (stored.Texture != Missing) gpu.Delete(stored.Texture!);
        stored.Texture = null;
        stored.SentVersion = -1;
    }

    private GpuTexture Make(Image image)
    {
        if (image.Width > 0 && image.Height > 0 && image.Pixels.Length >= image.Width * image.Height * 4)
            return gpu.Image(image.Width, image.Height, image.Pixels, image.Use == ImageUse.Colour, hasLevels: image.IsSmooth);
        log.Error($"The picture \"{image.Name}\" holds {image.Pixels.Length} bytes for {image.Width} x {image.Height} pixels; "
            + "something striking is shown instead.");
        return Missing;
    }
}
