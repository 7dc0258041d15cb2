namespace Halyard.Game.Mission.Player;

/// <summary>Actions that cost breath.</summary>
public enum BreathActionType { Underwater = 10 }
