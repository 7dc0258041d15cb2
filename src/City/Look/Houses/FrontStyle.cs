using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>The details that go with one texture of a house front. The windows are those that the art's script paints in its upper storeys.</summary>
internal sealed record FrontStyle(Opening[] Windows, Feature Features)
{
    /// <summary>Material of walls without windows.</summary>
    public string Plain { get; init; } = Surfaces.Render;

    public string Roof { get; init; } = Surfaces.Slates;

    /// <summary>Colour of cornices and sills.</summary>
    public PaintColour Trim { get; init; } = Paints.White;

    /// <summary>Depth of the cornice in metres.</summary>
    public float Cornice { get; init; } = 0.4f;

    /// <summary>Whether party walls are bare brick.</summary>
    public bool HasBrickSides { get; init; }

    /// <summary>The shops of such houses; a trade that is named twice is twice as frequent.</summary>
    public Trade[] Trades { get; init; } = [Trade.Grocer, Trade.Laundry, Trade.Cafe, Trade.Bakery, Trade.Bar];

    /// <summary>What large blind walls of such houses may bear.</summary>
    public WallArt[] BlindWalls { get; init; } = [WallArt.Windows, WallArt.Creeper, WallArt.Name];

    public Relief Relief { get; init; }

    /// <summary>Whether such houses have a turret at the corner of two streets.</summary>
    public bool HasTurrets { get; init; }

    public ShopFront[] ShopFronts { get; init; } = [ShopFront.Panelled, ShopFront.Arched];

    public bool Has(Feature feature) => (Features & feature) != 0;
}
