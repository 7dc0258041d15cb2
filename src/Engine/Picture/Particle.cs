using System.Numerics;
using System.Runtime.InteropServices;

namespace Halyard.Engine.Picture;

/// <summary>One particle as it is drawn. The layout goes to the graphics card as it stands.</summary>
[StructLayout(LayoutKind.Sequential)]
public struct Particle
{
    public Vector3 Position;

    /// <summary>Metres across.</summary>
    public float Size;

    /// <summary>Drawn out along this way, by its length in metres: sparks, rain. Zero for round ones.</summary>
    public Vector3 Stretch;

    /// <summary>Degrees about the line of sight.</summary>
    public float Turn;

    public Vector4 Colour;

    /// <summary>Number of the picture on the sheet; between two numbers the pictures blend.</summary>
    public float Frame;

    /// <summary>Lets a relief glow like fire: dark red at a half, orange at 1, nearly white at 2.</summary>
    public float Heat;

    /// <summary>From 0 to 1: what is thinner than this in the picture is gone, so that smoke tears apart instead of fading.</summary>
    public float Wear;
}
