using Halyard.Desktop.Rendering.Device;
using Halyard.Engine.Models;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>A picture and, once it was sent, its texture.</summary>
internal sealed class StoredImage(Image image)
{
    public Image Image { get; } = image;
    public GpuTexture? Texture { get; set; }
    public int SentVersion { get; set; } = -1;
    public long LastUsed { get; set; }
    public bool IsWanted { get; set; }
}
