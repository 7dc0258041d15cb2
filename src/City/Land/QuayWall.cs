using System.Numerics;

namespace Halyard.City.Land;

/// <summary>A piece of upright wall round a dock, channel or pit, with the basin to the right; heights at both ends.</summary>
public readonly record struct QuayWall(Vector2 From, Vector2 To, float HighFrom, float HighTo, float LowFrom, float LowTo);
