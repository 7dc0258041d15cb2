namespace Halyard.Game.Mission.Player;

/// <summary>The medium that slows a falling body.</summary>
public enum ResistanceType { Water = 0, Air = 1 }
