/*
 * Builds tapering square bars and turned shapes out of flat plates in the caller's MeshSketch.
 * Both methods work out corner points and hand Plate each face with a direction pointing away from
 * the body, which tells it the outer side. Nothing is kept between calls.
 */
using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Game.Mission.World.City.Look;

/// <summary>Simple bodies that much is put together from.</summary>
internal static class Bodies
{
    /// <summary>A square bar from one point to another, thinner or thicker at its end.</summary>
    public static void Beam(MeshSketch sketch, string surface, Vector4 colour, Vector3 from, Vector3 to, float thick, float end)
    {
        var ahead = (to - from).Unit();
        var side = Vector3.Cross(Vector3.UnitY, ahead).Unit();
        // An upright bar runs along UnitY, so the cross product is zero and any level direction
        // will do.
        if (side == Vector3.Zero) side = Vector3.UnitX;
        var up = Vector3.Cross(ahead, side);
        Span<Vector3> near = stackalloc Vector3[4], far = stackalloc Vector3[4];
        Ring(near, from, thick / 2);
        Ring(far, to, end / 2);
        for (int i = 0; i < 4; i++)
        {
            int next = (i + 1) % 4;
            ReadOnlySpan<Vector3> face = [near[i], far[i], far[next], near[next]];
            // From the axis to the middle of the near edge, so it points outwards. This needs a
            // start thicker than 0, while the end may be 0.
            var middle = (near[i] + near[next]) / 2 - from;
            sketch.Plate(surface, colour, face, middle);
        }
        sketch.Plate(surface, colour, near, -ahead);
        // An end this thin is all but a point and needs no cap.
        if (end > 0.01f) sketch.Plate(surface, colour, far, ahead);

        void Ring(Span<Vector3> corners, Vector3 centre, float half)
        {
            corners[0] = centre + (-side - up) * half;
            corners[1] = centre + (side - up) * half;
            corners[2] = centre + (side + up) * half;
            corners[3] = centre + (-side + up) * half;
        }
    }

    /// <summary>Turns a profile (radius, height) round an upright axis.</summary>
    public static void Lathe(MeshSketch sketch, string surface, Vector4 colour, Vector3 foot, ReadOnlySpan<Vector2> profile, int sides = 24, float stretch = 1)
    {
        // The profile must run upwards, or the faces look inwards. Its ends stay open unless the
        // radius there is 0.
        for (int i = 1; i < profile.Length; i++)
        {
            Vector2 low = profile[i - 1], high = profile[i];
            // Outwards from the profile: to the right of its way up.
            var slope = new Vector2(high.Y - low.Y, low.X - high.X);
            for (int k = 0; k < sides; k++)
            {
                float from = k * MathF.Tau / sides, to = (k + 1) * MathF.Tau / sides, middle = (from + to) / 2;
                ReadOnlySpan<Vector3> face = [At(low, from), At(low, to), At(high, to), At(high, from)];
                // From (1.5, 4.55) to (0, 5.6) the slope is (1.05, 1.5), so such a cone's faces
                // look out and up.
                var outwards = new Vector3(MathF.Cos(middle) * slope.X, slope.Y, MathF.Sin(middle) * slope.X);
                sketch.Plate(surface, colour, face, outwards);
            }
        }

        Vector3 At(Vector2 point, float angle) => foot + new Vector3(MathF.Cos(angle) * point.X, point.Y, MathF.Sin(angle) * point.X * stretch);
    }
}
