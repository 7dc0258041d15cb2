using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.City.Look.Structures;

/// <summary>The walking line over stairs, in world space: from the ground before them to the floor that they lead to.</summary>
public sealed class WayUp(Vector3[] points) : Component
{
    public IReadOnlyList<Vector3> Points => points;
}
