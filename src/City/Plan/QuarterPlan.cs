using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>Why tells how the quarter came to be; Sign is where the map writes its name.</summary>
public sealed record QuarterPlan(string Name, string Kind, Vector2[] At, string Why, Vector2? Sign = null);
