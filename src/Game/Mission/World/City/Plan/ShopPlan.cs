namespace Halyard.Game.Mission.World.City.Plan;

/// <summary>A business with branches all over the city; Board and Letters are the colours of its signs.</summary>
public sealed record ShopPlan(string Name, Colour Board, Colour Letters);
