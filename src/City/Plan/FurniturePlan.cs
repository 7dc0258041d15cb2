namespace Halyard.City.Plan;

/// <summary>
/// The things by which one knows a kind of quarter. From Kerb and Back each spot takes one by chance; the other lists repeat in their order.
/// An empty name leaves a gap.
/// </summary>
public sealed record FurniturePlan
{
    public string Lamp { get; init; } = "";

    /// <summary>Lamps stand so many times as far apart as the road asks for.</summary>
    public float LampGaps { get; init; } = 1;

    public bool HasLitPaths { get; init; }

    /// <summary>For streets that name none of their own.</summary>
    public string Tree { get; init; } = "";

    public string[] Kerb { get; init; } = [];

    /// <summary>Behind the pavement, or against the houses.</summary>
    public string[] Back { get; init; } = [];

    /// <summary>Hangs across the street.</summary>
    public string Over { get; init; } = "";

    /// <summary>Between a road and open land.</summary>
    public string[] Fence { get; init; } = [];

    /// <summary>Round each house that has a garden.</summary>
    public string[] Gardens { get; init; } = [];

    public string[] Waterside { get; init; } = [];

    /// <summary>Yards that are spread, one after the other, over whatever is still free of a block of this kind.</summary>
    public string[] Land { get; init; } = [];
}
