namespace Halyard.City.Plan;

/// <summary>
/// The look of a street's bridge or pier: girders below the road, arches, chains or trusses beside it; or a pier with bulbs and half a gate.
/// </summary>
public enum DeckStyle { Plain, Girders, Arches, Chains, Trusses, Pleasure }
