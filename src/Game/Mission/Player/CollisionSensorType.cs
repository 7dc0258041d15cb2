namespace Halyard.Game.Mission.Player;

/// <summary>Spaces around the hero's body that notice what is there.</summary>
public enum CollisionSensorType { Front = 0, Right = 1, Left = 2, MeleeFight = 4 }
