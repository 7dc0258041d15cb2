using System.Numerics;

namespace Halyard.City.Plan;

/// <summary>A spot that the game asks for by kind. That of a vehicle or a property is the key of its record.</summary>
/// <param name="Turn">Degrees to the right in which a vehicle stands there.</param>
public sealed record PlacePlan(string Kind, string Name, Vector2 At, float Turn = 0);
