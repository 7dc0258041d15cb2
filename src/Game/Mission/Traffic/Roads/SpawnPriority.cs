namespace Halyard.Game.Mission.Traffic.Roads;

public enum SpawnPriority { Standard = 0, High = 5 }
