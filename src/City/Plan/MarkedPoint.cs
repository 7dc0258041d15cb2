using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A point of a line with an optional number: a road's fixed height, a channel's width.</summary>
public readonly record struct MarkedPoint(Vector2 At, float? Mark = null);
