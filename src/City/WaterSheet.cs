using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City;

/// <summary>The surface of open water at one height.</summary>
public readonly record struct WaterSheet(float Height, AreaMesh Mesh)
{
    public Vector3 CornerAt(int index)
    {
        var point = Mesh.Points[Mesh.Triangles[index]];
        return new(point.X, Height, point.Y);
    }
}
