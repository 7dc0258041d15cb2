using System.Numerics;
using System.Runtime.InteropServices;

namespace Halyard.Engine.Picture;

/// <summary>One point of a line or trail.</summary>
[StructLayout(LayoutKind.Sequential)]
public record struct StripPoint(Vector3 Position, float Width, Vector4 Colour);
