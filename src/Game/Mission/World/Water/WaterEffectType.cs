namespace Halyard.Game.Mission.World.Water;

/// <summary>What a boat does to the water.</summary>
public enum WaterEffectType { None = 0, WaterTrail = 1, WaterAerosol = 2 }
