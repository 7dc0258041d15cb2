using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A vehicle that waits somewhere apart from the traffic.</summary>
/// <param name="Key">Of its record.</param>
/// <param name="At">On the highest roof there is there, or on the water.</param>
/// <param name="Turn">Degrees to the right.</param>
public sealed record VehiclePlan(string Key, Vector2 At, float Turn = 0);
