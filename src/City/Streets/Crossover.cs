namespace Halyard.City.Streets;

/// <summary>A grade separation: one road passes over another without meeting it.</summary>
public readonly record struct Crossover(StreetEdge Over, float OverAlong, StreetEdge Under, float UnderAlong);
