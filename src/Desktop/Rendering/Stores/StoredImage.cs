using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>An image and, once uploaded, its texture.</summary>
internal sealed class StoredImage(Image image) : Stored
{
    public Image Image { get; } = image;

    /// <summary>
    /// Whether a material is cut out by its opacity. It is then not compressed: leaves are read for many layers of each pixel, and a software rasteriser
    /// unpacks a block at each look.
    /// </summary>
    public bool HasHoles { get; set; }

    public GpuTexture? Texture { get; set; }

    /// <summary>The running decoding of an image that is being uploaded.</summary>
    public Task<MipChain>? Decoding { get; set; }

    public GpuTexture? Unfinished { get; set; }

    /// <summary>
    /// Whether a worker decodes it and makes its smaller copies, for which a driver may draw and wait. Palettes and single colours of our own
    /// have none, and are uploaded at once.
    /// </summary>
    public bool NeedsDecoding => Image.IsSmooth && (Image.IsFromFile || Image.Width * Image.Height != 1);

    public override bool IsLasting => Image.IsLasting;
    public override bool IsReady => Texture != null;
}
