using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A named point of interest that the game looks up by kind.</summary>
/// <param name="Property">Key of its record, where it is for sale.</param>
/// <param name="RoofView">Given where one arrives on the roof there and not at the door: the direction in which one looks, in degrees.</param>
public sealed record PlacePlan(string Kind, string Name, Vector2 At, string? Property = null, float? RoofView = null);
