using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>An image and, once uploaded, its texture.</summary>
internal sealed class StoredImage(Image image) : Stored
{
    /// <summary>Least red value of a roughness map's pixel without foliage. Red is 1 minus the amount of foliage.</summary>
    public const byte LeastLeaf = 250;

    private bool? hasLeaves;

    public Image Image { get; } = image;

    /// <summary>Whether any pixel of a roughness map is foliage.</summary>
    public bool HasLeaves => hasLeaves ??= FindLeaves();
    public GpuTexture? Texture { get; set; }

    /// <summary>The running decoding of an image that is being uploaded.</summary>
    public Task<MipChain>? Decoding { get; set; }

    public GpuTexture? Unfinished { get; set; }

    /// <summary>Whether it is decoded on a worker. Palettes and generated images are at hand, and are uploaded in one piece.</summary>
    public bool NeedsDecoding => Image is { IsFromFile: true, IsSmooth: true };

    public override bool IsLasting => Image.IsLasting;
    public override bool IsReady => Texture != null;

    private bool FindLeaves()
    {
        byte[] pixels = Image.Pixels;
        for (int i = 0; i < pixels.Length; i += 4)
            if (pixels[i] < LeastLeaf) return true;
        return false;
    }
}
