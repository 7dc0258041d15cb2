using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Look;

/// <summary>The room that something takes before a wall: a box of some depth, between two points of the wall's foot line and two heights.</summary>
/// <param name="From">On the wall's left as seen from outside.</param>
public readonly record struct Protrusion(Vector2 From, Vector2 To, float Low, float High, float Depth)
{
    public Vector2 Outwards => Lines.Right(Vector2.Normalize(To - From));
}
