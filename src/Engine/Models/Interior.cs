namespace Halyard.Engine.Models;

/// <summary>The kind of rooms shown behind the windows of a facade.</summary>
public enum Interior
{
    /// <summary>Dark by day; at night some rooms are lit.</summary>
    Homes,

    /// <summary>Always lit. The whole number of a corner's second texture coordinate says which kind of shop it is.</summary>
    Shops,

    /// <summary>Behind mirroring glass; lit by whole stretches of a floor.</summary>
    Offices,

    /// <summary>Homes in most of which the same match is on television.</summary>
    Fans,

    /// <summary>Rooms full of books, where nobody lights a lamp at night.</summary>
    Studies,
}
