using System.Numerics;
using Halyard.Desktop.Rendering.Things;

namespace Halyard.Desktop.Rendering.Lighting;

/// <summary>The cascades of the sun's shadow map: rings around the camera, each with its own map.</summary>
internal sealed class SunShadows
{
    public const int Most = 4;

    /// <summary>Depth range of a map in metres.</summary>
    public const float Depth = 400;

    /// <summary>Share of its radius by which the view may leave the widest map before that must be rendered anew.</summary>
    private const float Slack = 0.05f;

    /// <summary>Cosine of the angle by which the view may turn before that: the map only holds what casts its shadow into the view.</summary>
    private const float SameWay = 0.9986f;

    private const int LensSteps = 16;

    private static readonly float[][] Reaches = [[90], [24, 130], [14, 50, 200], [12, 36, 110, 330]];

    private Vector3 widestCentre, widestWay;
    private float widestRadius;

    public Matrix4x4[] Sights { get; } = new Matrix4x4[Most];

    /// <summary>Size of a texel in metres for each map.</summary>
    public float[] Texels { get; } = new float[Most];

    public float[] Reach { get; private set; } = Reaches[^1];
    public int Count => Reach.Length;

    /// <summary>Whether the view has moved so little since the widest map was rendered that it still holds.</summary>
    public bool HoldsWidest { get; private set; }

    /// <summary>Whether the widest map stays as it was rendered last.</summary>
    public bool KeepsWidest { get; private set; }

    /// <param name="mayKeep">Whether the widest map may stay as it is if it still holds.</param>
    public void Follow(in Camera camera, Vector3 sun, int maps, int size, bool mayKeep)
    {
        Reach = Reaches[Math.Clamp(maps, 1, Most) - 1];
        HoldsWidest = KeepsWidest = false;
        float corner = CornerOf(camera);
        for (int i = 0; i < Reach.Length; i++)
        {
            float near = i == 0 ? 0 : Reach[i - 1] * 0.9f, far = Reach[i] * 1.06f;
            // The smallest ball around what the view shows between these two distances.
            float middle = MathF.Min(far * corner, (near + far) / (2 * corner));
            float radius = MathF.Sqrt(far * far - 2 * far * corner * middle + middle * middle);
            var centre = camera.Place + camera.Forward * middle;
            if (i > 0 && i == Reach.Length - 1)
            {
                HoldsWidest = Vector3.Distance(centre, widestCentre) + radius < widestRadius && Vector3.Dot(camera.Forward, widestWay) > SameWay;
                KeepsWidest = HoldsWidest && mayKeep;
                if (KeepsWidest) return;
                radius *= 1 + Slack;
                (widestCentre, widestWay, widestRadius) = (centre, camera.Forward, radius);
            }
            (Sights[i], Texels[i]) = Ball(centre, radius, sun, size);
        }
    }

    /// <summary>The part of the view that reads a map; the shaders blend between two maps within a few percent of the border.</summary>
    public Receivers ReceiversOf(int map, in Camera camera, Vector3 sun)
        => new(camera, map == 0 ? 0 : Reach[map - 1] * 0.9f * CornerOf(camera), Reach[map] * 1.1f, sun);

    /// <summary>
    /// Cosine of the angle between the middle of the view and its corners, in coarse steps: a map that changed its size as smoothly as the lens widens
    /// with speed would let every edge crawl.
    /// </summary>
    private static float CornerOf(in Camera camera)
        => MathF.Max(MathF.Floor(LensSteps / MathF.Sqrt(1 + camera.Width * camera.Width + camera.Height * camera.Height)), 1) / LensSteps;

    /// <summary>The sun's view matrix for a bounding sphere, and the size of each texel in metres.</summary>
    public static (Matrix4x4 Sight, float Texel) Ball(Vector3 centre, float radius, Vector3 sun, int size)
    {
        var right = Vector3.Normalize(Vector3.Cross(sun, Vector3.UnitX));
        var up = Vector3.Cross(right, sun);
        float texel = 2 * radius / size;
        // Whole texels only, or every edge crawls while the camera moves.
        float x = MathF.Floor(Vector3.Dot(centre, right) / texel) * texel, y = MathF.Floor(Vector3.Dot(centre, up) / texel) * texel;
        float z = Vector3.Dot(centre, -sun);
        var sight = new Matrix4x4(
            right.X / radius, up.X / radius, -sun.X * 2 / Depth, 0,
            right.Y / radius, up.Y / radius, -sun.Y * 2 / Depth, 0,
            right.Z / radius, up.Z / radius, -sun.Z * 2 / Depth, 0,
            -x / radius, -y / radius, -z * 2 / Depth, 1);
        return (sight, texel);
    }

    /// <summary>The matrix from world space to a map's texture coordinates.</summary>
    public static Matrix4x4 ToMap(in Matrix4x4 sight)
        => sight * new Matrix4x4(0.5f, 0, 0, 0, 0, 0.5f, 0, 0, 0, 0, 0.5f, 0, 0.5f, 0.5f, 0.5f, 1);
}
