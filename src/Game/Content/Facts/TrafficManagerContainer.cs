using Halyard.Game.Common.Facts;

namespace Halyard.Game.Content;

/// <summary>A car of the ambient traffic was destroyed.</summary>
public readonly record struct TrafficManagerContainer(int VehicleID, bool IsPlayerKill = false, bool IsCopVehicle = false) : IFact;
