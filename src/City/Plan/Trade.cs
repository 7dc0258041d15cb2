namespace Halyard.City.Plan;

/// <summary>The business in a shop, which decides what is seen through its window. In the order of the texture of rooms.</summary>
public enum Trade { Bakery, Laundry, Bank, Clothes, Bar, Cafe, Books, Grocer, Workshop, Cars, Lobby, Foyer, Arms }
