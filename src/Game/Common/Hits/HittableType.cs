namespace Halyard.Game.Common.Hits;

/// <summary>The material of a target, for the effects of a hit.</summary>
public enum HittableType { Blood = 0, Mechanism = 1, Stone = 2 }
