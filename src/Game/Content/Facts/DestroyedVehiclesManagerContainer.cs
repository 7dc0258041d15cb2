using Halyard.Game.Common.Facts;

namespace Halyard.Game.Content;

/// <summary>A vehicle was destroyed and became a wreck.</summary>
public readonly record struct DestroyedVehiclesManagerContainer(VehiclePrototype Prototype, Kindred Fraction) : IFact;
