using System.Numerics;

namespace Halyard.City.Land;

/// <summary>Where a pavement ends, with the road to the left.</summary>
public readonly record struct Kerb(Vector2 From, Vector2 To);
