using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>All blocks of the city: divides the land between the streets and builds on it, each block by its kind.</summary>
public sealed class BlockMap
{
    /// <summary>Half the width in metres of a view that no tree may hide, with room for a crown on either side.</summary>
    private const float HalfView = 4;

    private readonly CityPlan plan;
    private readonly Shores shores;
    private readonly Area taken;

    public BlockMap(CityPlan plan, Shores shores, Ground ground, RoadSurfaces surfaces)
    {
        (this.plan, this.shores) = (plan, shores);
        taken = surfaces.Taken.Grow(1);
        Sites = [.. plan.Sites.Select(StepAside)];
        DivideLand(surfaces.Taken);
        YardLeveller.Level(ground, Blocks);

        var surroundings = new BlockSurroundings(
            plan, ground, Roads: taken,
            Sites: Area.Union(Sites.Select(site => site.Area.Grow(site.Plan.Clearing))),
            Views: Area.Union(plan.Sites.Where(site => site.SeenFrom != null).Select(site => Area.Strip([site.SeenFrom!.Value, site.At], HalfView))),
            Wharves: Area.Union([
                .. shores.Waters.Select(water => water.Area.Grow(water.Plan.Kind == WaterKind.Canal ? 5 : 13)),
                .. shores.Pits.Select(pit => pit.Area.Grow(6)),
            ]),
            LowSky: Area.Union(Sites.Where(site => site.Plan.Eye != null).Select(site => FlightPath(site.Plan))));
        var blocks = Blocks.AsParallel().AsOrdered().Select(block => BlockBuilder.Build(surroundings, block)).ToList();
        foreach (var block in blocks) Built.Add(block);
    }

    public List<Block> Blocks { get; } = [];
    public List<PlacedSite> Sites { get; }
    public BuiltBlock Built { get; } = new();

    /// <summary>The flight path through the eye of a site; nothing near may reach up to it.</summary>
    public static Area FlightPath(SitePlan site) => Area.Box(site.At, new(30, 700), site.Turn);

    /// <summary>Moves a landmark away from a street that was moved against it.</summary>
    private PlacedSite StepAside(SitePlan site)
    {
        const int directions = 16, steps = 12;
        var wished = PlacedSite.At(site);
        if (!taken.Overlaps(wished.Area) || !shores.Land.Contains(wished.Area)) return wished;
        for (int i = 0; i < directions * steps; i++)
        {
            var (sin, cos) = MathF.SinCos(i % directions * 2 * MathF.PI / directions);
            float away = (i / directions + 1) * 1.5f;
            var moved = PlacedSite.At(site with { At = site.At + new Vector2(sin, cos) * away });
            if (!taken.Overlaps(moved.Area) && shores.Land.Contains(moved.Area)) return moved;
        }
        return wished;
    }

    private void DivideLand(Area roads)
    {
        var quarters = plan.Quarters.Select(quarter => (Plan: quarter, Area: Area.Of(quarter.At))).ToList();
        var shore = Area.Union(shores.Land.Rings.Select(ring => Area.Strip([.. ring, ring[0]], 0.5f)));
        foreach (var piece in shores.Land.Without(roads).Parts)
        {
            if (!shore.Overlaps(piece))
            {
                var inner = piece.InnerPoint;
                AddBlock(piece, quarters.FirstOrDefault(quarter => quarter.Area.Contains(inner)).Plan);
                continue;
            }
            // Land by the water runs on from quarter to quarter, so it is cut where they meet.
            var rest = piece;
            foreach (var (quarter, area) in quarters)
            {
                foreach (var part in rest.Shared(area).Parts) AddBlock(part, quarter);
                rest = rest.Without(area);
            }
            foreach (var part in rest.Parts) AddBlock(part, null);
        }
    }

    private void AddBlock(Area area, QuarterPlan? quarter)
    {
        if (area.Size < 30) return;
        var exception = plan.Blocks.FirstOrDefault(block => area.Contains(block.At));
        string kind = exception?.Kind ?? quarter?.Kind ?? "wild";
        Blocks.Add(new(area, quarter?.Name ?? "", plan.Kinds[kind], exception?.Name ?? ""));
    }
}
