namespace Halyard.Game.Mission.Player;

/// <summary>What slows a falling body.</summary>
public enum ResistanceType { Water = 0, Air = 1 }
