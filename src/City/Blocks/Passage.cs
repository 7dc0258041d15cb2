using System.Numerics;

namespace Halyard.City.Blocks;

/// <summary>A way between houses, from the street into a court.</summary>
public readonly record struct Passage(Vector2 Street, Vector2 Court);
