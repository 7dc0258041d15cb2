namespace Halyard.City.Look.Houses;

/// <summary>What divides the large fronts of one style, so that from afar they are more than even grids of windows.</summary>
internal enum Relief
{
    None,

    /// <summary>Groups of slender fins from bottom to top.</summary>
    Fins,

    /// <summary>Bays that stand out from the wall over many storeys.</summary>
    Bays,

    /// <summary>A wide belt every few storeys, with a line of light below it.</summary>
    Belts,

    /// <summary>Flat pillars between pairs of rooms.</summary>
    Piers,

    /// <summary>Flat strips of brick between pairs of rooms, above a ground floor of brick.</summary>
    Brickwork,

    /// <summary>A stair tower that rises above the roof.</summary>
    StairTower,
}
