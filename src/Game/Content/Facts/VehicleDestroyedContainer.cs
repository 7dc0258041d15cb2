using Halyard.Game.Common.Facts;

namespace Halyard.Game.Content;

/// <summary>The hero has destroyed a vehicle that somebody drove with a purpose. Those who die with it are told of one by one.</summary>
public readonly record struct VehicleDestroyedContainer(bool IsPoliceVehicle) : IFact;
