using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A point of a course, with a number where the course needs one: a road's fixed height, a channel's width.</summary>
public readonly record struct MarkedPoint(Vector2 At, float? Mark = null);
