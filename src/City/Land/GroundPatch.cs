using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Land;

/// <summary>
/// Ground of one material in one tile: flat triangles, counter-clockwise from above, that follow the height of the land, or of the floor of a basin,
/// raised by Lift.
/// </summary>
public sealed record GroundPatch(string Surface, PaintColour Tint, float Lift, bool IsFloor, Vector2[] Points, int[] Triangles);
