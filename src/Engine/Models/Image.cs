namespace Halyard.Engine.Models;

public enum ImageUse
{
    /// <summary>Colours as people see them (sRGB).</summary>
    Colour,

    /// <summary>Numbers: normals, roughness, masks.</summary>
    Data,
}

/// <summary>A picture for surfaces, four bytes a pixel (red, green, blue, opacity), top row first.</summary>
public sealed class Image
{
    private byte[]? pixels;

    public required string Name { get; init; }
    public required int Width { get; init; }
    public required int Height { get; init; }

    /// <summary>A picture from a file is decoded when somebody first asks.</summary>
    public byte[] Pixels
    {
        get => pixels ??= PngReader.Read(File, out _, out _);
        set => pixels = value;
    }

    public ImageUse Use { get; init; }

    /// <summary>False for palettes, whose neighbouring cells must not mix.</summary>
    public bool IsSmooth { get; init; } = true;

    public int Version { get; private set; }

    /// <summary>It belongs to a model's file, and is kept as long as the world.</summary>
    public bool IsFromFile => File != null;

    internal byte[]? File { get; init; }

    public void Changed() => Version++;

    /// <summary>Writes the pixels into memory of the caller's, and keeps none that it had to decode. Any thread may call it.</summary>
    public void CopyTo(Span<byte> target)
    {
        if (pixels is { } known) known.CopyTo(target);
        else PngReader.Read(File, target);
    }

    /// <summary>For whoever has made a copy: pixels that can be unpacked again need no memory until somebody asks for them.</summary>
    public void Unload()
    {
        if (IsFromFile && Version == 0) pixels = null;
    }
}
