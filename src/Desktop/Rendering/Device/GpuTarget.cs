namespace Halyard.Desktop.Rendering.Device;

/// <summary>A framebuffer. Number 0 is the window.</summary>
internal sealed record GpuTarget(uint Id, int Width, int Height);
