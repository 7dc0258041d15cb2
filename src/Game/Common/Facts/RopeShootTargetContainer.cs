using System.Numerics;

namespace Halyard.Game.Common.Facts;

/// <summary>The hero shot the rope at something.</summary>
public readonly record struct RopeShootTargetContainer(int TargetId, Vector3 TargetPosition) : IFact;
