namespace Halyard.Game.Common.Facts;

/// <summary>The hero ran somebody over with a car.</summary>
public readonly record struct KnockDownContainer(int TargetId) : IFact;
