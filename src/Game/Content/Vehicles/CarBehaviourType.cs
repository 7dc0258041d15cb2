namespace Halyard.Game.Content;

/// <summary>Behaviour graphs of cars with thinking drivers.</summary>
public enum CarBehaviourType
{
    None = -1, CowardCar = 0, PoliceCar = 1, QuestCar = 2, QuestChaseCar = 3, QuestWayPointsCar = 4, Aerostat = 5, PoliceTank = 6, TrafficVehicle = 7,
    ReturnToTraffic = 8, PoliceTransformer = 20, Transformer = 21, QuestTank = 22,
}
