using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>A stripe of paint or tar. Where the road is off the ground the heights are known; else they are NaN.</summary>
public readonly record struct RoadMark(MarkKind Kind, Vector2 From, Vector2 To, float Width, float HeightFrom, float HeightTo);
