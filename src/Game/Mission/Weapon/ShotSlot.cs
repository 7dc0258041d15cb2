namespace Halyard.Game.Mission.Weapon;

/// <summary>Fire channels, which can be used at the same time.</summary>
public enum ShotSlot { Shoot = 0, Fire = 1, Throw = 2 }
