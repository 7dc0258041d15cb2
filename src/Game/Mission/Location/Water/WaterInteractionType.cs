namespace Halyard.Game.Mission.Location.Water;

/// <summary>How deep a body stands in water.</summary>
public enum WaterInteractionType { None = 0, Walking = 1, Swimming = 2, Underwater = 3 }
