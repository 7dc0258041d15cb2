using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>Dry ground with upright sides below the land around it. The floor is a height above the sea.</summary>
public sealed record PitPlan(string Name, float Floor, Vector2[] At, bool Round = false);
