using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Halyard.Engine.Models;

/// <summary>Pictures that lie in many model files, such as the palette of all people, exist once.</summary>
internal sealed class ImageStore
{
    private readonly ConcurrentDictionary<(string Content, ImageUse Use), Lazy<Image>> known = new();

    /// <summary>The file is checked now, and decoded when its pixels are needed.</summary>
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
