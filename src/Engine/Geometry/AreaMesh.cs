using System.Numerics;

namespace Halyard.Engine.Geometry;

/// <summary>An area as triangles, three indices each, counter-clockwise seen with x to the right and y up.</summary>
public sealed record AreaMesh(Vector2[] Points, int[] Triangles);
