using System.Numerics;

namespace Halyard.Game.Mission.World.City.Plan;

/// <summary>Ground where somebody does not want you.</summary>
public sealed record GuardedPlan(string Name, string By, Vector2[] At);
