using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A round hill or, for flats, the greatest height inside a circle.</summary>
public readonly record struct HillPlan(Vector2 At, float Height, float Radius);
