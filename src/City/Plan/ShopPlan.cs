namespace Halyard.City.Plan;

/// <summary>
/// A business of the city; Board and Letters are the colours of its signs, which the art's scripts paint with its Emblem and Slogan.
/// One without branches is found only at the places that bear its name.
/// </summary>
public sealed record ShopPlan(string Name, PaintColour Board, PaintColour Letters, string Emblem, Trade Trade, string Slogan = "", bool HasBranches = true);
