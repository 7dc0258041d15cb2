using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.Desktop.Rendering.Lighting;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering;

/// <summary>
/// The view's uniform block. What all shaders know about a view; the same block stands in <c>view.glsl</c>. Only four-part fields, so both
/// sides agree on every offset.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewData
{
    public Matrix4x4 View;
    public Matrix4x4 ViewStill;
    public Matrix4x4 ViewBefore;
    /// <summary>The rings before the eye, then the map that lies all around it.</summary>
    public SunMatrices Shadow;
    public LampMatrices LampShadow;

    /// <summary>How far each map reaches from the eye.</summary>
    public Vector4 ShadowReach;

    /// <summary>Metres a texel.</summary>
    public Vector4 ShadowTexel;

    /// <summary>w: seconds.</summary>
    public Vector4 Eye;

    /// <summary>w: number of this picture.</summary>
    public Vector4 Forward;

    // The way to a pixel, one metre ahead.
    public Vector4 Corner;
    public Vector4 Across;
    public Vector4 Upward;

    /// <summary>Near end, far end, and 1 where things have moved since the last picture.</summary>
    public Vector4 Lens;

    /// <summary>Pixels, and one over them.</summary>
    public Vector4 Size;

    /// <summary>w: 1 while the sun is up.</summary>
    public Vector4 Sun;

    /// <summary>w: how far the city's lamps are on.</summary>
    public Vector4 Sunlight;

    /// <summary>Share lost a metre, metres up to where a third is left, lamps that glow in it, clouds.</summary>
    public Vector4 Fog;

    /// <summary>w: saturation.</summary>
    public Vector4 Shade;

    /// <summary>w: contrast.</summary>
    public Vector4 Shine;

    /// <summary>Exposure, bloom, share of the pictures before, how far those may differ.</summary>
    public Vector4 Exposure;

    /// <summary>Where lamps and cells begin in the frame's data, how many lamps there are, and how many of them, the first, have shadow maps.</summary>
    public Vector4 Lamps;

    /// <summary>Where the street's surroundings were looked at from; w: the ground below.</summary>
    public Vector4 StreetPlace;

    // Mean light from the sky, for pictures without reflections.
    public Vector4 SkyAbove;
    public Vector4 SkyHorizon;

    /// <summary>Colour of the water that the eye is in, and how high it stands above the eye; 0 in the air.</summary>
    public Vector4 Water;

    /// <summary>The square of the world that the map of distant lamps covers: least x and z, one over its side.</summary>
    public Vector4 LampPlan;

    public WaveTrains Waves;

    /// <param name="shift">Moves the picture by a part of a pixel; 2 is the whole width.</param>
    public void Aim(in Camera camera, Vector2 shift)
    {
        (View, ViewStill) = (camera.Matrix(shift), camera.Matrix());
        Corner = new(camera.Forward - camera.Right * camera.Width * (1 + shift.X) - camera.Up * camera.Height * (1 + shift.Y), 0);
        Across = new(camera.Right * camera.Width * 2, 0);
        Upward = new(camera.Up * camera.Height * 2, 0);
    }

    [InlineArray(SunShadows.Most + 1)]
    public struct SunMatrices
    {
        private Matrix4x4 first;
    }

    [InlineArray(LampList.MostShadows)]
    public struct LampMatrices
    {
        private Matrix4x4 first;
    }

    [InlineArray(4)]
    public struct WaveTrains
    {
        private Vector4 first;
    }
}
