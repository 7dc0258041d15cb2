using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Halyard.Engine.Models;

/// <summary>Caches images, so that one that lies in many model files, such as the palette of all people, exists once.</summary>
internal sealed class ImageStore
{
    private readonly ConcurrentDictionary<(string Content, ImageUse Use), Lazy<Image>> known = new();

    /// <summary>Validates the file now and decodes it when its pixels are needed.</summary>
    public Image Get(string name, ReadOnlyMemory<byte> file, ImageUse use, bool isSmooth)
    {
        string content = Convert.ToHexString(SHA256.HashData(file.Span));
        return known.GetOrAdd((content, use), new Lazy<Image>(Read)).Value;

        Image Read()
        {
            var (width, height) = PngReader.Check(file.Span);
            return new()
            {
                Name = name,
                Width = width,
                Height = height,
                File = file.ToArray(),
                Use = use,
                IsSmooth = isSmooth,
            };
        }
    }
}
