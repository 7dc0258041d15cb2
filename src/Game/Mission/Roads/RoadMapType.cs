/*
 * Selects whether RoadManager reads its pedestrian or its car graph.
 */
namespace Halyard.Game.Mission.Roads;

public enum RoadMapType { Pedestrian = 0, CAR = 1 }
