using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>Makes the block that holds the point an exception in its quarter.</summary>
public sealed record BlockPlan(Vector2 At, string Kind, string Name = "");
