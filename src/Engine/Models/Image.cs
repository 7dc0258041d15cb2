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
    public required string Name { get; init; }
    public required int Width { get; init; }
    public required int Height { get; init; }
    public required byte[] Pixels { get; set; }
    public ImageUse Use { get; init; }

    /// <summary>False for palettes, whose neighbouring cells must not mix.</summary>
    public bool IsSmooth { get; init; } = true;

    public int Version { get; private set; }

    public void Changed() => Version++;
}
