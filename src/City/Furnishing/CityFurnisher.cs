/*
 * Runs the furnishers of junctions, streets and land over one shared FreeGround. Whatever TryPut
 * accepts claims its footprint, unless it is mere cover, and later things that collide with it are
 * refused, so moving a call changes what finds room. The accepted things gather in ground.Things,
 * to which those of the sea bed are added at the end.
 */
using Halyard.City.Blocks;

namespace Halyard.City.Furnishing;

/// <summary>Places all things of the city. What would be missed most comes first, and grass last.</summary>
internal static class CityFurnisher
{
    public static List<Thing> Furnish(BuiltCity city)
    {
        var ground = new FreeGround(city);
        var styles = new QuarterStyles(city.Plan);
        var junctions = new JunctionFurnisher(city, ground);
        var streets = new StreetFurnisher(city.Plan, ground, styles, junctions);
        var land = new LandFurnisher(city, ground, styles);
        var edges = city.Streets.Edges.Where(edge => edge.Street.Level == 0).ToList();
        foreach (var (thing, kind) in city.Plan.Things)
            foreach (var place in city.Plan.Places.Where(place => place.Kind == kind.Serves)) streets.Serve(thing, place.At, edges);
        foreach (var node in city.Streets.Nodes) junctions.Furnish(node);
        // Needs the loop over the nodes before it: Furnish records the masts, and a long island
        // gets its own lamp only if IsLit finds none within 10 metres.
        junctions.FurnishIslands();
        junctions.FurnishForecourts(styles);
        land.LayPathsToFlats();
        land.LayStepsIntoCourts();
        foreach (var edge in edges) streets.Light(edge);
        foreach (var arm in city.Streets.Nodes.SelectMany(node => node.Arms)) streets.LightRamp(arm);
        foreach (var street in edges.GroupBy(edge => edge.Street.Name)) streets.AddSignOfTrouble(street);
        land.MakeRoomForHalls();
        streets.FurnishNoses(city.Surfaces.Noses);
        foreach (var edge in edges) streets.Furnish(edge);
        var light = new NightLight(city.Plan, ground.Things);
        foreach (var edge in edges) streets.LightGaps(edge, light);
        foreach (var node in city.Streets.Nodes.Where(node => node.IsJunction)) junctions.LineCorners(node, styles);
        foreach (var node in city.Streets.Nodes) junctions.LineCircle(node, styles);
        land.LightRunways();
        land.LineWaters();
        land.TendSites();
        land.LightSites(light);
        land.LightSquares(light);
        land.FenceGardens();
        land.PlantFlats();
        land.FurnishCourts();
        // There is no second try here: what TryPut refuses is left out of the city.
        foreach (var thing in city.Blocks.Built.Things.Concat(city.GoodsPlaces.SelectMany(place => place.Goods))) ground.TryPut(thing);
        land.Cover();
        land.StrewLeaves();
        foreach (var edge in edges) streets.StrewMedian(edge);
        // Things of the sea bed bypass TryPut, which refuses ground lower than 0.35 metres.
        return [.. ground.Things, .. SeaBedFurnisher.Furnish(city)];
    }
}
