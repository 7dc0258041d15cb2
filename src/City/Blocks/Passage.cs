using System.Numerics;

namespace Halyard.City.Blocks;

/// <summary>A passage between houses, from the street into a courtyard.</summary>
public readonly record struct Passage(Vector2 Street, Vector2 Court);
