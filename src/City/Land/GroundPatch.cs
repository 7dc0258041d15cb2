using System.Numerics;
using Halyard.City.Plan;

namespace Halyard.City.Land;

/// <summary>What a patch of ground is part of: the picture from near, that from afar, or the collider.</summary>
[Flags]
public enum GroundUse
{
    Near = 1, Far = 2, Solid = 4
}

/// <summary>
/// Ground of one material in one tile: flat triangles, counter-clockwise from above, that follow the height of the land, or of the floor of a basin,
/// raised by Lift. IsBare tells for each point whether sand or soil from beside the patch covers it; an empty one, that none is.
/// </summary>
public sealed record GroundPatch(
    string Surface, PaintColour Tint, float Lift, bool IsFloor, GroundUse Use, Vector2[] Points, int[] Triangles, bool[] IsBare);
