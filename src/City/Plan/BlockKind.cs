namespace Halyard.City.Plan;

/// <summary>
/// How a block is divided and built on. Lot in square metres, Depth of row houses in metres, Low and High count floors. Sheds is the
/// share of back yards that hold a low building, Open that of lots left open, Shops that of ground floors with a shop; Trees for 100
/// square metres, of the kinds named in Woods. Roof is the greatest height of a pitched roof. Yards names what may fill the open ground; Walls and Tints colour
/// walls and roofs, Facades names what the walls are made of.
/// </summary>
public sealed record BlockKind(
    BlockForm Form,
    float Lot = 0,
    float Depth = 0,
    int Low = 0,
    int High = 0,
    float Sheds = 0,
    float Open = 0,
    float Shops = 0,
    float Trees = 0,
    float Roof = 0,
    string[]? Woods = null,
    string[]? Facades = null,
    PaintColour[]? Tints = null,
    PaintColour[]? Walls = null,
    string[]? Yards = null)
{
    /// <summary>Fraction of houses with a flat roof.</summary>
    public float Flat { get; init; }

    /// <summary>Wall colours of some facades, in place of <see cref="Walls"/>.</summary>
    public Dictionary<string, PaintColour[]> WallsOf { get; init; } = [];

    /// <summary>Whether detached houses are large, under hipped roofs, with a low wing where it fits.</summary>
    public bool Grand { get; init; }

    /// <summary>Whether its courts are paved with setts in place of flags.</summary>
    public bool Setts { get; init; }

    /// <summary>The lamp of its yards.</summary>
    public string Lamp { get; init; } = "lamp";

    /// <summary>What runs along the edge of open ground, whatever its yard is: the name of a yard with a rim.</summary>
    public string? Border { get; init; }

    /// <summary>What lines the service alleys between its towers: also the name of a yard with a rim.</summary>
    public string? Alleys { get; init; }

    /// <summary>Distance in metres between single houses along roads in open country; 0 for none.</summary>
    public float Cottages { get; init; }
}
