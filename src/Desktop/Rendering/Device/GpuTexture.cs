using Silk.NET.OpenGL;

namespace Halyard.Desktop.Rendering.Device;

/// <summary>One OpenGL texture.</summary>
internal sealed record GpuTexture(uint Id, TextureTarget Kind, int Width, int Height);
