namespace Halyard.Engine.Models;

public enum ImageUse
{
    /// <summary>An sRGB colour texture.</summary>
    Colour,

    /// <summary>A linear texture whose every value counts, like a mask or a particle's relief.</summary>
    Data,

    /// <summary>A normal map. Its blue is not read, since it follows from red and green.</summary>
    Normals,

    /// <summary>Roughness in green, and what else a surface is in the other channels.</summary>
    Roughness,
}

/// <summary>A texture with four bytes a pixel (red, green, blue, opacity), top row first.</summary>
public sealed class Image
{
    private readonly Lazy<FoliageMap> foliage;
    private byte[]? pixels;

    public Image() => foliage = new(FindFoliage);

    public required string Name { get; init; }
    public required int Width { get; init; }
    public required int Height { get; init; }

    /// <summary>The pixels. Those of a file are decoded on first use.</summary>
    public byte[] Pixels
    {
        get => pixels ??= PngReader.Read(File, out _, out _);
        init => pixels = value;
    }

    public ImageUse Use { get; init; }

    /// <summary>Whether the texture is filtered. False for palettes, whose neighbouring cells must not mix.</summary>
    public bool IsSmooth { get; init; } = true;

    /// <summary>Whether the image comes from a model's file, and so is kept as long as the world.</summary>
    public bool IsFromFile => File != null;

    /// <summary>Whether the texture stays uploaded even while nobody sees it.</summary>
    public bool IsLasting { get => field || IsFromFile; init; }

    /// <summary>Where a roughness map shows foliage. Any thread may ask first. It is kept: to decode the image again would take longer than a frame has.</summary>
    public FoliageMap Foliage => foliage.Value;

    internal byte[]? File { get; init; }

    /// <summary>Reads a picture that the game has saved. It is not kept once nobody shows it.</summary>
    public static Image ReadSaved(string path)
    {
        var pixels = PngReader.Read(System.IO.File.ReadAllBytes(path), out int width, out int height);
        return new() { Name = Path.GetFileNameWithoutExtension(path), Width = width, Height = height, Pixels = pixels };
    }

    /// <summary>Copies the pixels to memory of the caller, without keeping a decoded copy. Any thread may call it.</summary>
    public void CopyTo(Span<byte> target)
    {
        if (pixels is { } known) known.AsSpan(0, target.Length).CopyTo(target);
        else PngReader.Read(File, target);
    }

    /// <summary>Frees decoded pixels after an upload; they are decoded again when somebody asks.</summary>
    public void Unload()
    {
        if (IsFromFile) pixels = null;
    }

    private FoliageMap FindFoliage()
    {
        using var room = new NativeBuffer(Width * Height * 4);
        CopyTo(room.Span);
        return new(room.Span, Width, Height);
    }
}
