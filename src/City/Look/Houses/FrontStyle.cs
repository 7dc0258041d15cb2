using Halyard.City.Plan;

namespace Halyard.City.Look.Houses;

/// <summary>What belongs to one picture of a house front. The windows are those that the art's script paints in its upper storeys.</summary>
internal sealed record FrontStyle(Opening[] Windows, Feature Features)
{
    /// <summary>The surface of walls without windows.</summary>
    public string Plain { get; init; } = Surfaces.Render;

    public string Roof { get; init; } = Surfaces.Slates;

    /// <summary>Of cornices and sills.</summary>
    public Colour Trim { get; init; } = Paints.White;

    /// <summary>Metres that the cornice stands out.</summary>
    public float Cornice { get; init; } = 0.4f;

    /// <summary>Whether walls between neighbours are left as bare brick.</summary>
    public bool HasBrickSides { get; init; }

    /// <summary>The shops that one finds in such houses; a trade that is named twice is found twice as often.</summary>
    public Trade[] Trades { get; init; } = [Trade.Grocer, Trade.Laundry, Trade.Cafe, Trade.Bakery, Trade.Bar];

    public ShopFront[] ShopFronts { get; init; } = [ShopFront.Panelled, ShopFront.Arched];

    public bool Has(Feature feature) => (Features & feature) != 0;
}
