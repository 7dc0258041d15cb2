using Halyard.Game.Common.Facts;

namespace Halyard.Game.Content;

/// <summary>A car that somebody drove with a purpose was destroyed, with so many people still alive in it.</summary>
public readonly record struct VehicleDestroyedContainer(bool IsPoliceVehicle, int PeopleInCar = 0) : IFact;
