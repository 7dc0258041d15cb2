using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Land;

/// <summary>
/// Ground of one material in one tile: flat triangles, counter-clockwise from above, that follow the height of the land, or of the floor of a basin,
/// raised by Lift. IsPattern tells whether it lies on other ground, where nobody misses it from afar. IsBare tells for each point whether sand or soil
/// from beside the patch covers it; an empty one, that none is.
/// </summary>
public sealed record GroundPatch(
    string Surface, PaintColour Tint, float Lift, bool IsFloor, bool IsPattern, Vector2[] Points, int[] Triangles, bool[] IsBare);
