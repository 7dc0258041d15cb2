using System.Numerics;

namespace Halyard.Game.Mission.World.City.Plan;

/// <summary>
/// Things without a model of their own are made of boxes: size (width, depth, height), middle, lift above the ground and tint. Without
/// a tint each thing has its own.
/// </summary>
public sealed record BoxPlan(float[] Size, Vector2 At = default, float Lift = 0, Colour? Tint = null, bool Glow = false);
