namespace Halyard.Game.Mission.Player;

/// <summary>Triggers around the hero's body.</summary>
public enum CollisionSensorType { Front = 0, Right = 1, Left = 2, MeleeFight = 4 }
