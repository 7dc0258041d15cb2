namespace Halyard.Game.Mission.Location.Water;

/// <summary>Effect of a boat on the water.</summary>
public enum WaterEffectType { None = 0, WaterTrail = 1, WaterAerosol = 2 }
