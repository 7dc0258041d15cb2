namespace Halyard.City.Look.Houses;

/// <summary>Types of shop fronts, in the order of their texture.</summary>
internal enum ShopFront { Panelled, Arched, PlateGlass, Lobby }
