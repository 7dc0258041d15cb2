namespace Halyard.Game.Mission.Weapon;

/// <summary>What the hero can use at the same time.</summary>
public enum ShotSlot { Shoot = 0, Fire = 1, Throw = 2 }
