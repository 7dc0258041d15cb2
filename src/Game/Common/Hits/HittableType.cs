namespace Halyard.Game.Common.Hits;

/// <summary>What a target is made of, for the effects of a hit.</summary>
public enum HittableType { Blood = 0, Mechanism = 1 }
