namespace Halyard.Game.Common.Facts;

/// <summary>The hero stole a vehicle.</summary>
public readonly record struct TheftVehicleContainer(int VehicleID) : IFact;
