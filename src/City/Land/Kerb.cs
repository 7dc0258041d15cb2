using System.Numerics;

namespace Halyard.City.Land;

/// <summary>A kerb segment, with the road to its left.</summary>
public readonly record struct Kerb(Vector2 From, Vector2 To);
