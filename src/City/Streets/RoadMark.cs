using System.Numerics;

namespace Halyard.City.Streets;

/// <summary>A stripe of paint or tar from one point to another. Where the road has left the ground the heights are known; else they are not numbers.</summary>
public readonly record struct RoadMark(MarkKind Kind, Vector2 From, Vector2 To, float Width, float HeightFrom, float HeightTo);
