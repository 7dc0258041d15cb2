namespace Halyard.Engine.Physics;

/// <summary>Surface types for the sounds of footsteps and bullets.</summary>
public enum Substance : byte { Stone, Grass, Sand, Wood, Metal, Water, Glass }
