using System.Numerics;

namespace Halyard.Game.Mission.Ability;

/// <summary>The wall that the hero is about to climb.</summary>
public readonly record struct WallClimbAbilityParameters(Vector3 Point, Vector3 Normal);
