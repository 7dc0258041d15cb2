/*
 * Turns a site of the plan into faces on a mesh. Add looks up the site's shape name in a table of
 * drawing methods. It then wraps the site, its ground height and the mesh in a SiteSketch and
 * hands that to the method found, which draws in the site's own metres.
 */
using Halyard.Game.Mission.World.City.Plan;

namespace Halyard.Game.Mission.World.City.Look.Landmarks;

/// <summary>Knows how to build every shape that a site of the plan may have.</summary>
internal static class LandmarkModeller
{
    /// <summary>
    /// Names are matched exactly, case included. "hall" and "shed" share one method, which reads
    /// the shape again to pick its facade, and "flat" draws nothing but still counts as known.
    /// </summary>
    private static readonly Dictionary<string, Action<SiteSketch>> Shapes = new()
    {
        ["keel"] = OldTown.Keel, ["rigged"] = OldTown.Rigged, ["whistle"] = OldTown.Whistle, ["hall"] = OldTown.Hall, ["shed"] = OldTown.Hall,
        ["cleat"] = OldTown.Cleat, ["cottage"] = OldTown.Cottage, ["barn"] = OldTown.Barn,
        ["liner"] = Ships.Liner, ["cargo"] = Ships.Cargo, ["tallship"] = Ships.TallShip,
        ["aunts"] = Harbour.Aunts, ["terraces"] = Harbour.Terraces, ["gates"] = Harbour.Gates, ["light"] = Harbour.Light, ["fort"] = Harbour.Fort,
        ["kettle"] = Harbour.Kettle, ["steps"] = Harbour.Steps,
        ["needle"] = Heights.Needle, ["box"] = Heights.Box, ["round"] = Heights.Round, ["bottle"] = Heights.Bottle, ["kiln"] = Heights.Kiln,
        ["turbine"] = Heights.Turbine, ["dome"] = Heights.Dome, ["ring"] = Heights.Ring,
        ["cup"] = Green.Cup, ["jug"] = Green.Jug, ["plumb"] = Green.Plumb, ["kiosk"] = Green.Kiosk, ["college"] = Green.College, ["pool"] = Green.Pool,
        ["screen"] = Green.Screen, ["wheel"] = Green.Wheel, ["posts"] = Green.Posts, ["windsock"] = Green.Windsock, ["hangar"] = Green.Hangar,
        ["apron"] = Green.Apron, ["robots"] = Green.Robots, ["fence"] = Green.Fence, ["upper"] = Green.Upper,
        ["flat"] = _ => { },
    };

    public static void Add(SitePlan site, float ground, MeshSketch sketch, ShopSigns signs)
    {
        // An unknown name stops here, before anything is drawn.
        if (!Shapes.TryGetValue(site.Shape, out var build)) throw new InvalidDataException($"{site.Name}: there is no shape \"{site.Shape}\".");
        build(SiteSketch.For(site, ground, sketch, signs));
    }
}
