using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A spot that the game asks for by kind.</summary>
public sealed record PlacePlan(string Kind, string Name, Vector2 At);
