using System.Numerics;
using System.Runtime.CompilerServices;

namespace Halyard.Desktop.Rendering.Things;

/// <summary>
/// The slice of the camera's frustum that reads one cascade of the sun's shadow maps. A caster whose shadow falls nowhere within it is
/// culled, although the map, which is made for any way that the camera may turn, would have room for it.
/// </summary>
internal readonly struct Receivers
{
    /// <summary>Height below which nothing visible is lit by the sun: the bed of shallow water.</summary>
    private const float Floor = -8;

    /// <summary>Margin in metres for soft edges of shadows, and for smoke that reaches into the view from beside it.</summary>
    private const float Margin = 3;

    private readonly Planes planes;
    private readonly Vector3 toSun;

    /// <param name="near">Metres straight ahead at which the slice begins.</param>
    public Receivers(in Camera camera, float near, float far, Vector3 toSun)
    {
        var sides = new Frustum(camera.Matrix(), camera.Place, 1);
        float eye = Vector3.Dot(camera.Place, camera.Forward);
        (planes[0], planes[1], planes[2], planes[3]) = (sides.Left, sides.RightSide, sides.Bottom, sides.Top);
        (planes[4], planes[5]) = (new(camera.Forward, -eye - near), new(-camera.Forward, eye + far));
        this.toSun = toSun;
    }

    /// <summary>Whether a caster within a bounding sphere and box may shade anything visible. Without a slice, every caster counts.</summary>
    public bool AreShadedBy(Vector3 centre, float radius, Vector3 halfSize)
    {
        if (toSun.Y <= 0) return true;
        var fall = -toSun * (MathF.Max(centre.Y + radius + halfSize.Y - Floor, 0) / toSun.Y);
        foreach (var plane in planes)
        {
            var inwards = plane.AsVector3();
            float reach = radius + Vector3.Dot(halfSize, Vector3.Abs(inwards)) + MathF.Max(Vector3.Dot(fall, inwards), 0) + Margin;
            if (Vector3.Dot(centre, inwards) + plane.W + reach < 0) return false;
        }
        return true;
    }

    [InlineArray(6)]
    private struct Planes
    {
        private Vector4 first;
    }
}
