using Halyard.Game.Mission.Vehicle;

namespace Halyard.Game.Common.Facts;

/// <summary>A vehicle became a wreck.</summary>
public readonly record struct DestroyedVehiclesManagerContainer(VehiclePrototype Prototype, Kindred Fraction) : IFact;
