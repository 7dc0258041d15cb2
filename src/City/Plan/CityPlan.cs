using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Halyard.City.Plan;

/// <summary>The authored plan of the city, from which everything else is derived.</summary>
public sealed record CityPlan(
    string Name,
    Vector2[] Coast,
    Vector2[][] Isles,
    WaterPlan[] Waters,
    PitPlan[] Pits,
    HillPlan[] Hills,
    HillPlan[] Flats,
    Vector2 Crown,
    Dictionary<string, RoadKind> Roads,
    StreetPlan[] Streets,
    Dictionary<string, BlockKind> Kinds,
    Dictionary<string, YardKind> Yards,
    Dictionary<string, FurniturePlan> Furniture,
    Dictionary<string, ThingKind> Things,
    string[] Signs,
    ShopPlan[] Shops,
    QuarterPlan[] Quarters,
    BlockPlan[] Blocks,
    SitePlan[] Sites,
    GuardedPlan[] Guarded,
    PlacePlan[] Places,
    VehiclePlan[] Vehicles,
    Vector2[][] Stages,
    Vector2[][] Fairways)
{
    /// <summary>Half the side length in metres of the square city, whose centre is the origin.</summary>
    public const float HalfSide = 1350;

    private static readonly JsonSerializerOptions Format = new()
    {
        PropertyNameCaseInsensitive = true,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
        UnmappedMemberHandling = JsonUnmappedMemberHandling.Disallow,
        RespectRequiredConstructorParameters = true,
        Converters =
        {
            new PointConverter(), new MarkedPointConverter(), new HillConverter(), new ColourConverter(), new BoundedNumberConverter(), new JsonStringEnumConverter(),
        },
    };

    public static CityPlan Parse(ReadOnlySpan<byte> json) => JsonSerializer.Deserialize<CityPlan>(json, Format)!;

    /// <summary>Index of the business that a place belongs to, or -1. "Oakum &amp; Daughters, Trade Counter" is a branch.</summary>
    public int ShopAt(PlacePlan place) => Array.FindIndex(Shops, shop => place.Name.Split(',')[0] == shop.Name);

    /// <summary>All names in the plan.</summary>
    public IEnumerable<string> Names()
    {
        IEnumerable<string> all =
        [
            .. Quarters.Select(quarter => quarter.Name), .. Waters.Select(water => water.Name), .. Pits.Select(pit => pit.Name),
            .. Streets.Select(street => street.Name), .. Blocks.Select(block => block.Name), .. Sites.Select(site => site.Name),
            .. Guarded.Select(ground => ground.Name), .. Places.Select(place => place.Name),
        ];
        return all.Where(name => name != "").Distinct();
    }
}
