using Halyard.City.Plan;

namespace Halyard.City.Look;

/// <summary>The colours of a map.</summary>
/// <param name="OwnColour">The share of its real colour that a house or a field keeps.</param>
public sealed record MapInk(PaintColour Sea, PaintColour Road, PaintColour Pavement, PaintColour Grass, PaintColour Tree, PaintColour House, PaintColour Landmark,
    PaintColour Rail, float OwnColour)
{
    /// <summary>The palette of the full map: pale, as printed on cloth, so that marks stand out.</summary>
    private static readonly MapInk Printed = new(PaintColour.Parse("#8fc1e8"), PaintColour.Parse("#fffaee"), PaintColour.Parse("#ecdab6"), PaintColour.Parse("#c8e0b2"),
        PaintColour.Parse("#a5cb98"), PaintColour.Parse("#e2c9a0"), PaintColour.Parse("#c7ab88"), PaintColour.Parse("#6c7cb0"), OwnColour: 0.2f);

    /// <summary>The palette of the minimap: dark, to lie over the city by day and night.</summary>
    private static readonly MapInk Quiet = new(PaintColour.Parse("#1f4688"), PaintColour.Parse("#8893bd"), PaintColour.Parse("#1d2549"), PaintColour.Parse("#1b3a47"),
        PaintColour.Parse("#1e474f"), PaintColour.Parse("#333f72"), PaintColour.Parse("#46538c"), PaintColour.Parse("#566396"), OwnColour: 0);

    public static MapInk Of(bool isQuiet) => isQuiet ? Quiet : Printed;
}
