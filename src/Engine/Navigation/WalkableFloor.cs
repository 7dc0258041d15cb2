using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.Engine.Navigation;

/// <summary>The walkable area of one level: the ground, a bridge, a roof. Floors lie one above the other and are joined by links.</summary>
/// <param name="Open">All that is not water, wall or fence for good.</param>
/// <param name="Obstacles">The true outlines of what stands on it; the walker's radius is added when the mesh is built.</param>
/// <param name="HeightAt">How high the floor is at a place.</param>
public sealed record WalkableFloor(Area Open, IReadOnlyList<Area> Obstacles, Func<Vector2, float> HeightAt);
