using System.Numerics;
using System.Runtime.InteropServices;

namespace Halyard.Engine.Picture;

/// <summary>A point of a line or trail.</summary>
/// <param name="Normal">Of the ground on which the band lies flat; without one it faces the eye.</param>
[StructLayout(LayoutKind.Sequential)]
public record struct StripPoint(Vector3 Position, float Width, Vector4 Colour, Vector3 Normal = default);
