using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A quarter. Why tells how it came to be; Sign is where the map writes its name.</summary>
public sealed record QuarterPlan(string Name, string Kind, Vector2[] At, string Why, Vector2? Sign = null);
