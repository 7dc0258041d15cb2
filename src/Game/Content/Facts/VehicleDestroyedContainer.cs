using Halyard.Game.Common.Facts;

namespace Halyard.Game.Content;

/// <summary>The hero has destroyed a vehicle with a thinking driver. Those who die with it are reported one by one.</summary>
public readonly record struct VehicleDestroyedContainer(bool IsPoliceVehicle) : IFact;
