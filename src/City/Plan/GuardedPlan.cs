using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>Ground where somebody does not want you. Guards are the people who keep it, by their names in the content.</summary>
public sealed record GuardedPlan(string Name, string By, string[] Guards, Vector2[] At);
