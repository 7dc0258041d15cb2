using System.Collections.Concurrent;
using System.Runtime.InteropServices;
using Halyard.Engine.Content;

namespace Halyard.Engine.Models;

/// <summary>Caches images, so that one that lies beside many models, such as the palette of all people, is read once and exists once.</summary>
internal sealed class ImageCache
{
    private readonly ConcurrentDictionary<string, (byte[] Content, long Stamp)> files = new();
    private readonly ConcurrentDictionary<(byte[] File, ImageUse Use), Lazy<Image>> known = new();

    /// <summary>Content of an image file, empty where there is none, and the stamp that it had.</summary>
    public (byte[] Content, long Stamp) ReadFile(string path) => files.GetOrAdd(Path.GetFullPath(path), static path =>
    {
        long stamp = ContentFolder.StampOf(path);
        return (File.Exists(path) ? File.ReadAllBytes(path) : [], stamp);
    });

    /// <summary>Validates the file now and decodes it when its pixels are needed.</summary>
    public Image Get(string name, ReadOnlyMemory<byte> file, ImageUse use, bool isSmooth)
    {
        // An image within a model's own file is a part of its bytes.
        byte[] content = MemoryMarshal.TryGetArray(file, out var part) && part.Array!.Length == part.Count ? part.Array : file.ToArray();
        return known.GetOrAdd((content, use), new Lazy<Image>(Read)).Value;

        Image Read()
        {
            var (width, height) = PngReader.Check(content);
            return new()
            {
                Name = name,
                Width = width,
                Height = height,
                File = content,
                Use = use,
                IsSmooth = isSmooth,
            };
        }
    }
}
