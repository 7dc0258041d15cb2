namespace Halyard.Game.Mission.Player;

/// <summary>What costs breath.</summary>
public enum BreathActionType { Underwater = 10 }
