using System.Collections.Concurrent;
using System.Security.Cryptography;

namespace Halyard.Engine.Models;

/// <summary>Pictures that lie in many model files, such as the palette of all people, exist once.</summary>
internal sealed class ImageStore
{
    private readonly ConcurrentDictionary<(string Content, ImageUse Use), Lazy<Image>> known = new();

    /// <summary>Whoever asks while another thread unpacks the same picture waits for it.</summary>
    public Image Get(string name, ReadOnlyMemory<byte> file, ImageUse use, bool isSmooth)
    {
        string content = Convert.ToHexString(SHA256.HashData(file.Span));
        return known.GetOrAdd((content, use), new Lazy<Image>(Read)).Value;

        Image Read()
        {
            byte[] pixels = PngReader.Read(file.Span, out int width, out int height);
            return new()
            {
                Name = name,
                Width = width,
                Height = height,
                Pixels = pixels,
                File = file.ToArray(),
                Use = use,
                IsSmooth = isSmooth,
            };
        }
    }
}
