namespace Halyard.City.Plan;

/// <summary>What is seen through the window of a shop, in the order of the texture of rooms.</summary>
public enum Trade { Bakery, Laundry, Bank, Clothes, Bar, Cafe, Books, Grocer, Workshop, Cars, Lobby, Foyer, Arms }
