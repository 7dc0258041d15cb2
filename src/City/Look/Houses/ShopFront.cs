namespace Halyard.City.Look.Houses;

/// <summary>The joinery of a shop, in the order of the picture of shop fronts.</summary>
internal enum ShopFront { Panelled, Arched, PlateGlass, Lobby }
