namespace Halyard.City.Plan;

/// <summary>
/// A type of road. Lanes and parking count for each direction. Widths in metres, speed in metres a second, slope as a fraction. Signals marks a main
/// road: traffic lights stand where two of them meet. Setts pave its junctions with lesser streets. Lamps is the distance from one to the next, on
/// either side.
/// </summary>
public sealed record RoadKind(
    int Lanes,
    float Lane,
    float Pavement,
    float Speed,
    float Slope,
    float Bend,
    float Median = 0,
    bool Parking = false,
    bool Signals = false,
    bool OneWay = false,
    bool Rail = false,
    bool Cobbled = false,
    bool Setts = false,
    float Lamps = 0)
{
    private const float Verge = 1.3f;

    public const float ParkingWidth = 2.2f;
    private const float Gutter = 0.4f;

    public bool ForCars => Lanes > 0;
    public bool IsFootpath => !ForCars && !Cobbled && !Rail;

    /// <summary>Width between the outer lane and the kerb: a parking bay, or a gutter.</summary>
    public float SideWidth => Parking ? ParkingWidth : Gutter;

    /// <summary>Distance from the middle of the road to the inner edge of the first lane. On a one-way road, whose lanes lie on both sides, it is below 0.</summary>
    public float LanesFrom => (OneWay ? -Lanes * Lane : Median) / 2;

    /// <summary>Distance from the middle of the road to the outer edge of the last lane.</summary>
    public float LanesTo => LanesFrom + Lanes * Lane;

    /// <summary>Distance from the middle of the road to the kerb.</summary>
    public float HalfWidth => ForCars ? LanesTo + SideWidth : Lane / 2;

    /// <summary>Distance from the middle of the road to the houses. A motor road has no pavement, but a verge.</summary>
    public float HalfCorridor => HalfWidth + (ForCars ? Math.Max(Pavement, Verge) : Pavement);
}
