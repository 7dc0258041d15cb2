namespace Halyard.Desktop.Rendering.Stores;

/// <summary>A buffer of the graphics card and its bytes.</summary>
internal readonly record struct MeshBuffer(uint Id, int Size);
