/*
 * Maps the name of a facade to the look of its houses: windows, features, materials and trades.
 * The fields at the top are templates that several entries refine by "with"; the other entries
 * start from the defaults of FrontStyle. Control comes in through Of, which the constructor of
 * HouseWall calls for every wall, so shops, doors, roofs and reliefs all follow from the entry
 * found here. Static fields are set in the order of the text, so the templates must stand above
 * the dictionary that reads them.
 */
using Halyard.City.Plan;
using static Halyard.City.Look.Houses.Feature;
using static Halyard.City.Plan.Trade;

namespace Halyard.City.Look.Houses;

/// <summary>The style of every house front, quarter by quarter.</summary>
internal static class FrontStyles
{
    /// <summary>
    /// Windows stay empty here because each entry made from this template sets its own. Since the
    /// roof isn't of slates, PitchedRoofTrimmer builds the chimneys of brick. Bakery fills 3 of the
    /// 12 places in Trades.
    /// </summary>
    private static readonly FrontStyle OldTown = new([], Sills | FlowerBoxes | Drainpipes | Chimneys | Dormers | GhostSigns | MooringRings)
    {
        Roof = Surfaces.Tiles, Trim = Paints.Cream, HasBrickSides = true,
        Trades = [Bakery, Bakery, Bakery, Grocer, Workshop, Bar, Cafe, Cafe, Laundry, Books, Clothes, Bank],
    };

    private static readonly FrontStyle TownHouse = new([], Sills | Drainpipes | IronBalconies | Chimneys | Dormers | GhostSigns)
    {
        Cornice = 0.55f, HasTurrets = true, Trades = [Books, Bank, Clothes, Bakery, Cafe, Laundry, Grocer],
    };

    /// <summary>
    /// CurtainWall makes FrontageAt put shops on street walls even if the building has none by
    /// itself, and rules out ordinary doors. With 5 rooms on level ground, rooms 0 to 3 become two
    /// shops and room 4 gets no door.
    /// </summary>
    private static readonly FrontStyle Tower = new([new(0.1f, 0.9f, 1.4f, 1.9f)], CurtainWall | Vents | Billboards)
    {
        Cornice = 0.12f, Trades = [Bank, Bank, Clothes, Cafe, Cars, Books, Bakery], ShopFronts = [ShopFront.PlateGlass],
    };

    private static readonly FrontStyle Playhouse = new([], Neon | Dormers | Billboards | RoofName | Vents)
    {
        Roof = Surfaces.Sheets, Trim = PaintColour.Parse("#e8b858"), Cornice = 0.5f, Trades = [Foyer, Foyer, Bar, Bar, Cafe, Cafe, Clothes, Bakery],
        BlindWalls = [WallArt.Curtain],
    };

    /// <summary>
    /// The stair tower appears only on walls with at least 9 rooms and 4 storeys under a flat roof;
    /// smaller houses of this style go without.
    /// </summary>
    private static readonly FrontStyle Seaside = new([], SunBalconies | DoorCanopy | Terrace | RoofName | Billboards)
    {
        Cornice = 0.6f, Relief = Relief.StairTower, HasTurrets = true,
        Trades = [Cafe, Cafe, Clothes, Bakery, Bar, Grocer], ShopFronts = [ShopFront.Arched, ShopFront.PlateGlass],
        BlindWalls = [WallArt.Sea, WallArt.Stripes, WallArt.Name],
    };

    /// <summary>
    /// A "with" replaces a whole property and merges nothing: "sash" has to repeat the template's
    /// features to add Hoods, while "stone" lists a set without CurtainWall and so gets ordinary
    /// doors. Arrays that an entry doesn't set are shared with its template. A key given twice
    /// would silently keep the later style.
    /// </summary>
    private static readonly Dictionary<string, FrontStyle> Styles = new()
    {
        ["bricks"] = OldTown with
        {
            Windows = [new(0.45f, 0.8f, 0.95f, 1.6f), new(1.8f, 0.8f, 0.95f, 1.6f)], Plain = Surfaces.Brick, HasBrickSides = false,
        },
        ["plaster"] = OldTown with { Windows = [new(0.76f, 0.8f, 1.68f, 1.55f)], Trim = PaintColour.Parse("#5a3426") },
        ["shutters"] = OldTown with { Windows = [new(1, 0.7f, 1.2f, 1.8f)], HasBrickSides = false },
        ["sash"] = TownHouse with { Windows = [new(1, 0.55f, 1.2f, 2)], Features = TownHouse.Features | Hoods },
        ["bay"] = TownHouse with { Windows = [new(0.6f, 0.7f, 0.9f, 1.65f), new(1.7f, 0.7f, 0.9f, 1.65f)] },
        ["glass"] = Tower with { Relief = Relief.Fins },
        ["braced"] = Tower with { Relief = Relief.Belts },
        ["steel"] = Tower with { Relief = Relief.Bays },
        ["stone"] = Tower with { Features = Tanks | Vents | Billboards | DoorCanopy, Cornice = 0.5f, Relief = Relief.Piers },
        ["theatre"] = Playhouse with { Windows = [new(0.8f, 0.5f, 1.6f, 1.6f)], Features = Playhouse.Features | Sills },
        ["revue"] = Playhouse with { Windows = [new(0.65f, 0.7f, 1.9f, 2.1f)] },
        ["hotel"] = Seaside with { Windows = [new(0.65f, 0.3f, 1.9f, 2.15f)] },
        ["lido"] = Seaside with { Windows = [new(0.4f, 0.8f, 2.4f, 1.6f)], Trim = Paints.SeaBlue },
        ["works"] = new([new(0.5f, 0.8f, 2.2f, 1.8f)], Sills | Drainpipes | FireEscapes | Murals | GhostSigns | Billboards | Tanks | Stacks | Vents)
        {
            Plain = Surfaces.Brick, Trim = PaintColour.Parse("#8f8577"), Trades = [Workshop, Workshop, Grocer, Bar, Cafe],
            BlindWalls = [WallArt.Pipes, WallArt.Name, WallArt.Creeper],
        },
        ["panels"] = new([new(0.65f, 0.9f, 1.9f, 1.45f)], FlagBalconies | DoorCanopy | SignalFlags | Murals | Tanks)
        {
            Cornice = 0, Relief = Relief.Brickwork, ShopFronts = [ShopFront.PlateGlass], BlindWalls = [WallArt.Sea, WallArt.Stripes, WallArt.Name],
        },
        ["college"] = new([new(0.64f, 0.68f, 1.92f, 1.6f)], Sills | Buttresses | Chimneys | Dormers)
        {
            Plain = Surfaces.Masonry, Trim = PaintColour.Parse("#efd9a4"),
        },
        ["shed"] = new([new(0.1f, 1.5f, 3, 1)], Vents | ShedNumber | Drainpipes | Gates)
        {
            Plain = Surfaces.Sheets, Roof = Surfaces.Sheets, Trim = PaintColour.Parse("#dca82c"), Trades = [Trade.Cars],
        },
        ["boards"] = new([new(0.92f, 0.8f, 1.36f, 1.38f)], Sills | FlowerBoxes | Drainpipes | Porch | Chimneys | Dormers),
        ["villa"] = new([new(1.02f, 0.6f, 1.16f, 1.9f)], Sills | Hoods | Portico | Balustrade | Chimneys | Dormers | Pilasters),
        ["cottage"] = new([new(1.05f, 0.85f, 1.1f, 1.2f)], Sills | FlowerBoxes | Chimneys | Dormers),
        ["farm"] = new([new(1.05f, 0.85f, 1.1f, 1.2f)], Sills | FlowerBoxes | Chimneys) { Roof = Surfaces.Thatch, Trim = Paints.Wood },
        ["barn"] = new([new(1.1f, 1.3f, 1, 0.9f)], BarnDoor) { Plain = Surfaces.Planks, Roof = Surfaces.Thatch },
    };

    /// <summary>
    /// Throws KeyNotFoundException for a name without an entry, so a new facade needs one before
    /// any wall is built. Callers get the shared instance and must not change its arrays.
    /// </summary>
    public static FrontStyle Of(string facade) => Styles[facade];
}
