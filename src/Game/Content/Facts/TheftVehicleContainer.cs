using Halyard.Game.Common.Facts;

namespace Halyard.Game.Content;

/// <summary>The hero stole a vehicle.</summary>
public readonly record struct TheftVehicleContainer(int VehicleID) : IFact;
