using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Halyard.Engine.Models;

/// <summary>Pictures that lie in many model files, such as the palette of all people, exist once.</summary>
internal sealed class ImageStore
{
    private readonly ConcurrentDictionary<(string Content, ImageUse Use), Image> known = new();

    public Image Get(string name, ReadOnlySpan<byte> file, ImageUse use, bool isSmooth)
    {
        string content = Convert.ToHexString(SHA256.HashData(file));
        if (known.TryGetValue((content, use), out var image)) return image;
        byte[] pixels = PngReader.Read(file, out int width, out int height);
        image = new()
        {
            Name = name,
            Width = width,
            Height = height,
            Pixels = pixels,
            Use = use,
            IsSmooth = isSmooth,
        };
        return known.GetOrAdd((content, use), image);
    }
}
