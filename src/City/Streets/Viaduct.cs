using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>A road on stilts and the ground below it.</summary>
public sealed record Viaduct(StreetEdge Edge, Area Deck);
