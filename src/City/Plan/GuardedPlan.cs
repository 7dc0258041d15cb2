using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A restricted area. Guards are the people who keep it, by their names in the content.</summary>
/// <param name="Fraction">Their side, as the game calls it.</param>
/// <param name="Crime">The police mind an intruder too.</param>
public sealed record GuardedPlan(string Name, string By, string Fraction, string[] Guards, Vector2[] At, bool Crime = false);
