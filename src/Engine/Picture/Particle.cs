using System.Numerics;
using System.Runtime.InteropServices;

namespace Halyard.Engine.Picture;

/// <summary>One particle as it is drawn. Its memory layout is that of the vertex buffer.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Particle
{
    public Vector3 Position;

    /// <summary>Diameter in metres.</summary>
    public float Size;

    /// <summary>Vector along which the particle is stretched by its length in metres: sparks, rain. Zero for round ones.</summary>
    public Vector3 Stretch;

    /// <summary>Rotation about the line of sight in degrees.</summary>
    public float Turn;

    public Vector4 Colour;

    /// <summary>Frame of the texture sheet; fractions blend two of them.</summary>
    public float Frame;

    /// <summary>Temperature for the glow of fire: dark red at a half, orange at 1, nearly white at 2.</summary>
    public float Heat;

    /// <summary>Erosion threshold from 0 to 1: pixels with less opacity vanish, so that smoke tears apart instead of fading.</summary>
    public float Wear;
}
