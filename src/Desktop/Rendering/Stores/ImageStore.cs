using System.Runtime.CompilerServices;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Logging;
using Halyard.Engine.Models;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Pictures on the graphics card. One is sent when it is first seen and goes when nobody has seen it for long.</summary>
internal sealed class ImageStore(GpuDevice gpu, Log log)
{
    private const int KeptFrames = 7200;

    private readonly ConditionalWeakTable<Image, StoredImage> images = [];
    private readonly List<StoredImage> present = [];
    private readonly List<StoredImage> wanted = [];

    /// <summary>What other eyes have drawn.</summary>
    public Dictionary<RenderTarget, GpuTexture> CameraPictures { get; } = [];

    public GpuTexture White { get; } = gpu.Image(1, 1, [255, 255, 255, 255], isColour: false, hasLevels: false);

    /// <summary>A normal map without bumps.</summary>
    public GpuTexture Flat { get; } = gpu.Image(1, 1, [128, 128, 255, 255], isColour: false, hasLevels: false);

    private GpuTexture Missing { get; } = gpu.Image(2, 2, [255, 0, 220, 255, 20, 0, 20, 255, 20, 0, 20, 255, 255, 0, 220, 255], isColour: true, hasLevels: false);

    public bool HasWork => wanted.Count > 0;

    public StoredImage Find(Image image) => images.GetValue(image, static image => new(image));

    /// <summary>Tells that the picture is seen in this frame, so that it is sent soon.</summary>
    public void Use(StoredImage stored, long frame)
    {
        stored.LastUsed = frame;
        if (stored.SentVersion != stored.Image.Version && !stored.IsWanted)
        {
            stored.IsWanted = true;
            wanted.Add(stored);
        }
    }

    public void Work()
    {
        var next = wanted[^1];
        wanted.RemoveAt(wanted.Count - 1);
        next.IsWanted = false;
        if (next.Texture == null) present.Add(next);
        else Forget(next);
        next.Texture = Send(next.Image);
        next.SentVersion = next.Image.Version;
    }

    public void Sweep(long frame)
    {
        for (int i = present.Count - 1; i >= 0; i--)
        {
            if (frame - present[i].LastUsed < KeptFrames) continue;
            Forget(present[i]);
            present.RemoveAt(i);
        }
    }

    public void Delete()
    {
        foreach (var stored in present) Forget(stored);
        present.Clear();
        gpu.Delete(White);
        gpu.Delete(Flat);
        gpu.Delete(Missing);
    }

    private void Forget(StoredImage stored)
    {
        if (stored.Texture != Missing) gpu.Delete(stored.Texture!);
        stored.Texture = null;
        stored.SentVersion = -1;
    }

    private GpuTexture Send(Image image)
    {
        if (image.Width > 0 && image.Height > 0 && image.Pixels.Length >= image.Width * image.Height * 4)
            return gpu.Image(image.Width, image.Height, image.Pixels, image.Use == ImageUse.Colour, hasLevels: image.IsSmooth);
        log.Error($"The picture \"{image.Name}\" holds {image.Pixels.Length} bytes for {image.Width} x {image.Height} pixels; something striking is shown instead.");
        return Missing;
    }
}
