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
    public int SentVersion { get; set; } = -1;
    public override bool IsLasting => Image.IsFromFile;
    public override bool IsReady => Texture != null;
    public override bool IsCurrent => SentVersion == Image.Version;

    private bool FindLeaves()
    {
        for (int i = 0; i < Image.Pixels.Length; i += 4)
            if (Image.Pixels[i] < LeastLeaf) return true;
        return false;
    }
}
