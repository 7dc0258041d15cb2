namespace Halyard.Game.Common.Facts;

/// <summary>The hero kicked something.</summary>
public readonly record struct KickObjectContainer(int ObjectID) : IFact;
