using System.Numerics;

namespace Halyard.Engine.Geometry;

/// <summary>A triangulated area: three indices per triangle, counter-clockwise with x to the right and y up.</summary>
public sealed record AreaMesh(Vector2[] Points, int[] Triangles);
