using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A dry pit with upright sides. The floor is a height above the sea.</summary>
public sealed record PitPlan(string Name, float Floor, Vector2[] At, bool Round = false);
