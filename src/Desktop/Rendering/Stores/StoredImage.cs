using System.Collections;
using System.Numerics;
using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>An image and, once uploaded, its texture.</summary>
internal sealed class StoredImage(Image image) : Stored
{
    /// <summary>Least red value of a roughness map's pixel without foliage. Red is 1 minus the amount of foliage.</summary>
    private const byte LeastLeaf = 250;

    private static readonly BitArray NoLeaves = new(0);

    /// <summary>Which pixels are foliage. It is kept, since decoding the image again would take longer than a frame has.</summary>
    private BitArray? leaves;

    public Image Image { get; } = image;

    /// <summary>Whether any pixel of a roughness map is foliage.</summary>
    public bool HasLeaves => (leaves ??= FindLeaves()).Length > 0;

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

    /// <summary>Whether a roughness map shows foliage at a place; only for one that <see cref="HasLeaves"/>.</summary>
    public bool IsLeafAt(Vector2 texcoord)
    {
        int x = (int)((texcoord.X - MathF.Floor(texcoord.X)) * Image.Width), y = (int)((texcoord.Y - MathF.Floor(texcoord.Y)) * Image.Height);
        int at = Math.Min(y, Image.Height - 1) * Image.Width + Math.Min(x, Image.Width - 1);
        return at < leaves!.Length && leaves[at];
    }

    private BitArray FindLeaves()
    {
        byte[] pixels = Image.Pixels;
        var found = new BitArray(pixels.Length / 4);
        for (int i = 0; i < found.Length; i++) found[i] = pixels[i * 4] < LeastLeaf;
        return found.HasAnySet() ? found : NoLeaves;
    }
}
