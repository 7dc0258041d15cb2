using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look;

/// <summary>
/// The coordinate system of a wall as seen from outside: metres to the right from its left edge, height, and metres towards the viewer.
/// </summary>
internal readonly record struct WallFrame(Vector2 From, Vector2 To)
{
    public float Length { get; } = Vector2.Distance(From, To);
    public Vector2 Along => (To - From) / Length;
    public Vector2 Outwards => Lines.Right(Along);
    public Vector3 Normal => new(Outwards.X, 0, Outwards.Y);

    /// <summary>Heading of the wall's outward normal, in degrees to the right of north.</summary>
    public float Turn => MathF.Atan2(Outwards.X, Outwards.Y) * 180 / MathF.PI;

    public Vector3 At(float right, float height, float outwards = 0)
    {
        var place = From + Along * right + Outwards * outwards;
        return new(place.X, height, place.Y);
    }
}
