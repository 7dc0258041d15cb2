namespace Halyard.Game.Mission.Player;

/// <summary>Cause of the hero's last damage; it decides where he respawns.</summary>
public enum PlayerDeathType { None = 0, Usual = 8, DieInWater = 9, Drown = 16, Busted = 32, Police = 35 }
