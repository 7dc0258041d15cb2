using System.Numerics;

namespace Halyard.City.Land;

/// <summary>A segment of upright wall round a dock, channel or pit, with the basin to its right, and its heights at both ends.</summary>
public readonly record struct QuayWall(Vector2 From, Vector2 To, float HighFrom, float HighTo, float LowFrom, float LowTo);
