namespace Halyard.City.Plan;

/// <summary>
/// The street furniture of a kind of quarter. From Kerb and Back each position takes one at random; the other lists repeat in their order. An empty
/// name leaves a gap.
/// </summary>
public sealed record FurniturePlan
{
    public string Lamp { get; init; } = "";

    /// <summary>Multiplies the distance between lamps that the road asks for.</summary>
    public float LampGaps { get; init; } = 1;

    public bool HasLitPaths { get; init; }

    /// <summary>The tree for streets that name none of their own.</summary>
    public string Tree { get; init; } = "";

    public string[] Kerb { get; init; } = [];

    /// <summary>Things behind the pavement, or against the houses.</summary>
    public string[] Back { get; init; } = [];

    /// <summary>Things that stand in rings on paved courtyards.</summary>
    public string[] Court { get; init; } = [];

    /// <summary>Things round the turning circle at the end of a street.</summary>
    public string[] Circle { get; init; } = [];

    /// <summary>Things that hang across the street.</summary>
    public string Over { get; init; } = "";

    /// <summary>Fences between a road and open land.</summary>
    public string[] Fence { get; init; } = [];

    /// <summary>Fences round gardens.</summary>
    public string[] Gardens { get; init; } = [];

    /// <summary>What grows or stands along the foot of a house in its garden, or of a block of flats.</summary>
    public string[] Beds { get; init; } = [];

    /// <summary>What stands about on the lawn round a house.</summary>
    public string[] Lawn { get; init; } = [];

    /// <summary>What stands inside a garden on both sides of its gate.</summary>
    public string Gate { get; init; } = "";

    public string[] Waterside { get; init; } = [];

    /// <summary>Yards that are spread, one after the other, over whatever is still free of a block of this kind.</summary>
    public string[] Land { get; init; } = [];
}
