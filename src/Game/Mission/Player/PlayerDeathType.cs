namespace Halyard.Game.Mission.Player;

/// <summary>How the hero was hurt last; it decides where he wakes up.</summary>
public enum PlayerDeathType { None = 0, Usual = 8, DieInWater = 9, Drown = 16, Busted = 32, Police = 35 }
