namespace Halyard.Desktop.Rendering.Device;

/// <summary>What a pass draws into. Number 0 is the window.</summary>
internal sealed record GpuTarget(uint Id, int Width, int Height);
