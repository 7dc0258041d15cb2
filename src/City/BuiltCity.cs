using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Furnishing;
using Halyard.City.Land;
using Halyard.City.Paths;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City;

/// <summary>Generates the city from its plan, in the order in which one part needs the other. The same plan always gives the same city.</summary>
public sealed class BuiltCity
{
    public BuiltCity(CityPlan plan)
    {
        Plan = plan;
        Shores = new(plan);
        Ground = new GroundShaper(plan, Shores).Shape();
        Streets = new(plan);
        RoadLeveller.Lay(Streets, Ground, Shores);
        Surfaces = new(Streets, Ground, new(Streets, Ground));
        Blocks = new(plan, Shores, Ground, Surfaces);
        PlotLeveller.Level(Ground, Blocks, Surfaces);
        Lanes = new(Streets, Ground);
        var yards = new YardWear(Blocks, Ground);
        GoodsPlaces = yards.Places;
        var airfield = new AirfieldWear(Ground);
        PlacedSite[] flats = [.. Blocks.Sites.Where(site => site.Plan.Shape is "flat" or "apron")];
        Marks = [.. yards.Find(), .. new RoadWear(new(Surfaces.Roads.Without(Surfaces.Cobbles))).Find(Streets),
            .. new PavementWear(Ground, new(Surfaces.Pavements)).Find(Streets), .. FindWearOfSquares(),
            .. PavementEdging.Find(Blocks.Blocks, Surfaces.Pavements, Ground),
            .. DockRails.Find(Streets, Surfaces.Rails), .. airfield.FindMarks(flats), .. RoadPainter.Paint(Streets, Surfaces)];
        // Nobody would see a mark so short, and one without a direction hides all the ground round it.
        Marks.RemoveAll(mark => Vector2.Distance(mark.From, mark.To) < 0.01f);
        Tracks = [.. LaneWear.Find(Lanes, Surfaces), .. airfield.FindTracks(flats)];
        Signals = Signal.Find(Streets, Lanes, Surfaces);
        Walks = new(Streets, Ground, Blocks, plan.Guarded);
        Decks = RoadDeck.Find(Streets, Ground);
        Things = CityFurnisher.Furnish(this);
    }

    private IEnumerable<RoadMark> FindWearOfSquares()
    {
        var closed = Area.Union([.. Blocks.Sites.Select(site => site.Area), .. Blocks.Built.Buildings.Select(building => building.Outline)]);
        var paved = Area.Union([
            .. Blocks.Blocks.Where(block => block.Kind.Form == BlockForm.Plaza).Select(block => block.Area),
            .. Blocks.Built.Yards.Where(yard => yard is { Surface: Look.Surfaces.Paving, IsKerbed: false }).Select(yard => yard.Area),
        ]).Without(closed);
        var wear = new PavementWear(Ground, new(paved));
        return paved.Parts.SelectMany(wear.FindOn);
    }

    public CityPlan Plan { get; }
    public Shores Shores { get; }
    public Ground Ground { get; }
    public StreetNet Streets { get; }
    public RoadSurfaces Surfaces { get; }
    public List<RoadMark> Marks { get; }
    internal GoodsPlace[] GoodsPlaces { get; }
    public List<WheelTrack> Tracks { get; }
    public BlockMap Blocks { get; }
    public CarLanes Lanes { get; }
    public List<Signal> Signals { get; }
    public FootWays Walks { get; }
    public List<RoadDeck> Decks { get; }
    public List<Thing> Things { get; }
}
