using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A named point of interest that the game looks up by kind.</summary>
public sealed record PlacePlan(string Kind, string Name, Vector2 At);
