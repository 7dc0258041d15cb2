using System.Numerics;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Picture;

/// <summary>
/// The space that a staged picture keeps free: a line with a radius, from where the camera stands. A tree, bench or vehicle that reaches into it is
/// left out as a whole, since half of one would disturb more than none.
/// </summary>
/// <param name="AtEye">The radius around the camera itself.</param>
public readonly record struct FreeRoom(Vector3 From, Vector3 To, float Radius, float AtEye = 1)
{
    private const int FewestSteps = 4;

    /// <summary>Whether a box reaches into it.</summary>
    /// <param name="place">Of the box in the world.</param>
    /// <param name="trunk">Half the width of a tree's trunk, beside which there may be air under its crown, or 0.</param>
    public bool IsTouchedBy(Box box, in Matrix4x4 place, float trunk)
    {
        const float thickest = 0.9f;    // of what grows round a trunk at the height of eyes
        const float flat = 0.3f;        // what lies on the ground is in nobody's way
        if (box.Size.Y < flat || !Matrix4x4.Invert(place, out var toBox)) return false;
        float growth = MathF.Max(trunk, MathF.Min(thickest, MathF.Min(box.Size.X, box.Size.Z) / 2));
        int steps = Math.Max(FewestSteps, (int)MathF.Ceiling(Vector3.Distance(From, To) / Radius));
        for (int i = 0; i <= steps; i++)
        {
            var inside = Vector3.Transform(Vector3.Lerp(From, To, (float)i / steps), toBox);
            var nearest = Vector3.Clamp(inside, box.Min, box.Max);
            if (trunk > 0) nearest = inside.Flat().ClampLength(growth).WithY(nearest.Y);
            if (Vector3.Distance(inside, nearest) < (i == 0 ? AtEye : Radius)) return true;
        }
        return false;
    }
}
