using System.Numerics;
using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Ability;

/// <summary>The hero shot the rope at something.</summary>
public readonly record struct RopeShootTargetContainer(int TargetId, Vector3 TargetPosition) : IFact;
