using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>One OpenGL texture.</summary>
internal sealed record GpuTexture(uint Id, TextureTarget Kind, int Width, int Height)
{
    /// <summary>What a driver may compile shaders anew for when they read the texture.</summary>
    public TextureTraits Traits { get; set; }
}

/// <param name="Swizzle">The channels that change places, as a number for each exchange; 0 for none.</param>
internal readonly record struct TextureTraits(InternalFormat Format, bool HasLevels, bool IsWidthPowerOfTwo, bool IsHeightPowerOfTwo, int Swizzle);
