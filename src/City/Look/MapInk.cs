using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>The colours of a map.</summary>
/// <param name="OwnColour">The share of its real colour that a house or a field keeps.</param>
public sealed record MapInk(Colour Sea, Colour Road, Colour Pavement, Colour Grass, Colour Tree, Colour House, Colour Landmark, Colour Rail, float OwnColour)
{
    /// <summary>The palette of the full map: pale, as printed on cloth, so that marks stand out.</summary>
    private static readonly MapInk Printed = new(Colour.Parse("#8fc1e8"), Colour.Parse("#fffaee"), Colour.Parse("#ecdab6"), Colour.Parse("#c8e0b2"),
        Colour.Parse("#a5cb98"), Colour.Parse("#e2c9a0"), Colour.Parse("#c7ab88"), Colour.Parse("#6c7cb0"), OwnColour: 0.2f);

    /// <summary>The palette of the minimap: dark, to lie over the city by day and night.</summary>
    private static readonly MapInk Quiet = new(Colour.Parse("#1f4688"), Colour.Parse("#8893bd"), Colour.Parse("#1d2549"), Colour.Parse("#1b3a47"),
        Colour.Parse("#1e474f"), Colour.Parse("#333f72"), Colour.Parse("#46538c"), Colour.Parse("#566396"), OwnColour: 0);

    public static MapInk Of(bool isQuiet) => isQuiet ? Quiet : Printed;
}
