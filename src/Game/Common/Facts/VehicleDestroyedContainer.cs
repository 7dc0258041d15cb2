namespace Halyard.Game.Common.Facts;

/// <summary>A car that somebody drove with a purpose was destroyed, with so many people still alive in it.</summary>
public readonly record struct VehicleDestroyedContainer(bool IsPoliceVehicle, int PeopleInCar = 0) : IFact;
