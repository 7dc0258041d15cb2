using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Halyard.Desktop.Rendering.Lighting;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering;

/// <summary>
/// The uniform block of a view, which <c>view.glsl</c> declares in the same order. Only four-component fields, so both sides agree on every offset.
/// </summary>
[StructLayout(LayoutKind.Sequential)]
internal struct ViewData
{
    public Matrix4x4 View;
    public Matrix4x4 ViewStill;
    public Matrix4x4 ViewBefore;
    /// <summary>Matrices of the shadow cascades, then of the map around the camera.</summary>
    public SunMatrices Shadow;
    public LampMatrices LampShadow;

    /// <summary>Radius of each shadow map.</summary>
    public Vector4 ShadowReach;

    /// <summary>Texel size of each shadow map in metres.</summary>
    public Vector4 ShadowTexel;

    /// <summary>Camera position; w: time in seconds.</summary>
    public Vector4 Eye;

    /// <summary>View direction; w: index of this picture.</summary>
    public Vector4 Forward;

    // The way to a pixel, one metre ahead.
    public Vector4 Corner;
    public Vector4 Across;
    public Vector4 Upward;

    /// <summary>Near plane, far plane, and 1 where things have moved since the last picture.</summary>
    public Vector4 Lens;

    /// <summary>Size in pixels, and its inverse.</summary>
    public Vector4 Size;

    /// <summary>Direction to the sun; w: 1 while it is up.</summary>
    public Vector4 Sun;

    /// <summary>Direction from which sunlight falls: see <see cref="Sky.LightFrom"/>.</summary>
    public Vector4 SunFrom;

    /// <summary>Colour of the sunlight; w: brightness of the city's lamps.</summary>
    public Vector4 Sunlight;

    /// <summary>Extinction per metre, scale height in metres, number of lamps that glow in the fog, cloud cover.</summary>
    public Vector4 Fog;

    /// <summary>Tint of the shadows; w: saturation.</summary>
    public Vector4 Shade;

    /// <summary>Tint of the highlights; w: contrast.</summary>
    public Vector4 Shine;

    /// <summary>Exposure, bloom, weight of the history, and how far it may differ.</summary>
    public Vector4 Exposure;

    /// <summary>Indices of lamps and cells in the frame's data, number of lamps, and number of those with shadow maps, which come first.</summary>
    public Vector4 Lamps;

    /// <summary>Position of the street's reflection probe; w: height of the ground below.</summary>
    public Vector4 StreetPlace;

    // Mean light from the sky, for pictures without reflections.
    public Vector4 SkyAbove;
    public Vector4 SkyHorizon;

    /// <summary>Colour of the water that the camera is in, and the height of its surface above the camera; 0 in the air.</summary>
    public Vector4 Water;

    /// <summary>The square that the light map of distant lamps covers: least x and z, one over its side; w: share of households that are up.</summary>
    public Vector4 LampPlan;

    /// <summary>Bounding sphere of the camera's subject; w: its radius, 0 without a subject.</summary>
    public Vector4 Followed;

    /// <summary>
    /// Awnings that would hang across the picture: x: metres ahead up to which they are left out; y: how far from the camera; z: height of the subject's feet;
    /// w: 1 where fronts of houses stay whole beside the subject.
    /// </summary>
    public Vector4 Awnings;

    /// <summary>The plane of the house front between the subject and a camera in that house, with the normal to the street; 0 elsewhere.</summary>
    public Vector4 Front;

    /// <summary>Way of the camera while a picture is exposed, for motion blur; 0 without any.</summary>
    public Vector4 Rush;

    // The box that stays sharp: its middle, its forward and its up axis; w: half its width, length and height.
    public Vector4 Hull;
    public Vector4 HullAhead;
    public Vector4 HullUp;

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
