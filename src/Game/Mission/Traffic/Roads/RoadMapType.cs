namespace Halyard.Game.Mission.Traffic.Roads;

public enum RoadMapType { Pedestrian = 0, CAR = 1 }
