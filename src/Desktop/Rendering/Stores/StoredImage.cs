using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>A picture and, once it was sent, its texture.</summary>
internal sealed class StoredImage(Image image) : Stored
{
    /// <summary>Red is 1 less the share of leaves.</summary>
    public const byte LeastLeaf = 250;

    private bool? hasLeaves;

    public Image Image { get; } = image;

    /// <summary>Whether any place of a picture of roughness says that it is made of leaves.</summary>
    public bool HasLeaves => hasLeaves ??= FindLeaves();
    public GpuTexture? Texture { get; set; }

    /// <summary>Of a picture that is on its way: its pixels, and the texture that is being filled with them.</summary>
    public Task<MipChain>? Decoding { get; set; }

    public GpuTexture? Unfinished { get; set; }
    public int SentVersion { get; set; } = -1;

    /// <summary>Palettes and pictures made at run time are at hand, and go to the graphics card in one piece.</summary>
    public bool NeedsDecoding => Image is { IsFromFile: true, IsSmooth: true };

    public override bool IsLasting => Image.IsFromFile;
    public override bool IsReady => Texture != null;
    public override bool IsCurrent => SentVersion == Image.Version;

    private bool FindLeaves()
    {
        byte[] pixels = Image.Pixels;
        for (int i = 0; i < pixels.Length; i += 4)
            if (pixels[i] < LeastLeaf) return true;
        return false;
    }
}
