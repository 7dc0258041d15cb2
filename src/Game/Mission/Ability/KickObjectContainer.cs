using Halyard.Game.Common.Facts;

namespace Halyard.Game.Mission.Ability;

/// <summary>The hero kicked something.</summary>
public readonly record struct KickObjectContainer(int ObjectID) : IFact;
