using System.Runtime.InteropServices;

namespace Halyard.Desktop.Rendering.Stores;

/// <summary>Vertex data for skinning and morph targets.</summary>
[StructLayout(LayoutKind.Sequential)]
internal struct Deformation
{
    public uint Joints;
    public uint Weights;

    /// <summary>Index of its morph target offsets, -1 where it has none.</summary>
    public int Shapes;
}
