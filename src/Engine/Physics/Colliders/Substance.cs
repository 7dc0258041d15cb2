namespace Halyard.Engine.Physics;

/// <summary>What something solid is made of, as far as one hears it when a foot or a bullet comes down on it.</summary>
public enum Substance : byte { Stone, Grass, Sand, Wood, Metal, Water }
