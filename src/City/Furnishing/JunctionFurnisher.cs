using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>
/// Places what stands in and round a junction: manholes, drains, things at its corners, and over the middle of a large one a lantern on wires between
/// masts. What lines the streets ends at the stop lines and leaves corners bare and the middle dark.
/// </summary>
internal sealed class JunctionFurnisher(BuiltCity city, FreeGround ground)
{
    private const string Lantern = "lamp_span", Mast = "lamp_corner", Wire = "span_wire", Manhole = "manhole", Drain = "drain";
    private const string Bollard = "bollard", IslandLamp = "lamp_twin", IslandPlant = "topiary", IslandFlowers = "flowers";
    private const string IslandTree = "poplar", IslandPost = "island_post", Signpost = "road_sign", TreePit = "tree_pit", Kiosk = "kiosk";

    /// <summary>Length in metres from which on a raised island has a lamp and trees, and the spacing of those.</summary>
    private const float PlantedIsland = 6, IslandPlantsApart = 3.4f;

    /// <summary>Distance in metres from the kerb that a tree and a kiosk need where the pavement comes forward, and the spacing of what stands there.</summary>
    private const float TreeRoom = 0.95f, KioskRoom = 2.6f, ForecourtTreesApart = 6.5f;

    /// <summary>Distance in metres of a signpost from its stop line, and from the kerb.</summary>
    private const float BeforeStopLine = 9, BesideKerb = 0.4f;

    /// <summary>Distance in metres of a lit post from the end of an island, and the steps in which it looks for room.</summary>
    private const float FromEnd = 0.45f, EndStep = 0.4f;

    /// <summary>Spacing in metres of what stands round a turning circle, and its distance from the pavement.</summary>
    private const float RoundCircleApart = 4.6f, FromCircle = 0.4f;

    /// <summary>Distance in metres of the plants on the island of a turning circle from its lamp.</summary>
    private const float FromIslandLamp = 1.5f;

    /// <summary>Setback in metres from which on a junction has a lantern over its middle, and from which on one mast at a corner.</summary>
    private const float WideSetback = 11, MiddlingSetback = 6.5f;

    /// <summary>Height in metres of the wires above the pavement.</summary>
    private const float WireHeight = 8.6f;

    /// <summary>
    /// Distance in metres of a mast from the back of the pavement, since cars cut corners; how far along its street it may move, and its least distance
    /// from the next.
    /// </summary>
    private const float FromWall = 0.35f, MostShift = 9, MastsApart = 14;

    /// <summary>Distance in metres that other lamps keep from a mast.</summary>
    private const float LampsApart = 10;

    /// <summary>Spacing in metres of bollards along the kerb of a corner, and of things behind them; the least length of kerb for either.</summary>
    private const float BollardsApart = 1.9f, ThingsApart = 3.6f, ShortestKerb = 2.5f;

    /// <summary>
    /// Distance in metres of bollards from the kerb, also where the footway leaves little room, and those at which other things may stand. They keep away
    /// from the footways, for people who turn the corner walk beside each other.
    /// </summary>
    private const float FromKerb = 0.55f, CloseToKerb = 0.3f, FromFootway = 0.65f;

    private static readonly float[] BehindBollards = [1.5f, 2.5f, 3.5f];

    /// <summary>
    /// How far in metres the kerbs of a corner extend past the end of the stop line, the steps in which they are sought, the angle between two rays, and
    /// the distance behind the kerb at which the quarter is looked up.
    /// </summary>
    private const float PastCorner = 1, LongestStep = 1, ShortestStep = 0.05f, RayTurn = MathF.Tau / 120, QuarterLine = 12;

    /// <summary>
    /// Manholes lie on a spiral round the middle: how far in metres the first is from there, by how much farther the next one, and half the size of one.
    /// </summary>
    private const float FirstManhole = 2.4f, NextManhole = 1.9f, GoldenAngle = 2.4f, HalfManhole = 0.5f;

    private readonly List<Vector2> allMasts = [];

    /// <summary>Roads with their medians and islands.</summary>
    private readonly AreaFinder asphalt = new(Area.Union(city.Surfaces.Roads, city.Surfaces.Medians));

    /// <summary>Figures of setts and rails, with the room that a manhole keeps from them.</summary>
    private readonly AreaFinder patterns = new(
        Area.Union([.. city.Surfaces.Figures.Select(figure => figure.Disc), .. city.Surfaces.Rails.Select(DockRails.BedOf)]).Grow(HalfManhole));

    /// <summary>Whether a mast already lights a place.</summary>
    public bool IsLit(Vector2 place) => allMasts.Exists(mast => Vector2.Distance(mast, place) < LampsApart);

    public void Furnish(StreetNode node)
    {
        if (RoadSurfaces.HasIsland(node)) PlantIsland(node);
        if (!node.IsJunction) return;
        var arms = node.Arms.Where(arm => arm.Edge.Kind.ForCars && arm.Edge.Street.Level == 0).OrderByDescending(arm => arm.Edge.Kind.HalfWidth).ToList();
        if (arms.Count < 2) return;
        float setback = arms.Max(arm => arm.Setback);
        for (int i = 0; FirstManhole + i * NextManhole < Math.Max(setback, MiddlingSetback); i++)
            if (node.At + (FirstManhole + i * NextManhole) * Lines.Polar(i * GoldenAngle) is var at && !patterns.Has(at)) ground.TryPutOnRoad(new(Manhole, at, 0));
        foreach (var arm in arms)
            foreach (int side in (int[])[-1, 1])
                ground.TryPutOnRoad(Thing.Facing(Drain, arm.At(arm.Setback).Beside(side * (arm.Edge.Kind.HalfWidth - city.Plan.Things[Drain].Depth)), arm.Out));
        // A lane has no room for a mast: whoever takes the corner would hit it.
        arms.RemoveAll(arm => arm.Edge.Kind.Cobbled);
        if (setback > MiddlingSetback && arms.Count > 1) Light(node, arms, isWide: setback > WideSetback);
        foreach (var arm in arms.Where(arm => arm.Edge.Kind.Pavement > 0)) PutSignpost(arm);
    }

    /// <summary>Places lit posts at both ends of every raised island, and between them a signpost or, where there is room, a lamp among trees.</summary>
    public void FurnishIslands()
    {
        foreach (var island in city.Surfaces.Islands)
        {
            if (LongBox.Around(island) is not { } box) continue;
            LightEnd(box.At(0, box.Width / 2), box.Along, box.Length / 2);
            LightEnd(box.At(box.Length, box.Width / 2), -box.Along, box.Length / 2);
            if (box.Length < PlantedIsland) ground.TryPut(Thing.Facing(Signpost, island.InnerPoint, box.Along), isByStreet: true);
            else
            {
                if (!IsLit(box.Centre)) ground.TryPut(Thing.Facing(IslandLamp, box.Centre, box.Across), isByStreet: true);
                for (float along = IslandPlantsApart / 2; along < box.Length; along += IslandPlantsApart)
                    foreach (string plant in (string[])[IslandTree, IslandFlowers]) ground.TryPut(new(plant, box.At(along, box.Width / 2), 0), isByStreet: true);
            }
        }
    }

    /// <summary>Places trees where the pavement comes forward at junctions, and where there is much room a kiosk among them, open to those who walk by.</summary>
    public void FurnishForecourts(QuarterStyles styles)
    {
        foreach (var forecourt in city.Surfaces.Forecourts)
        {
            var (free, isFirst) = (forecourt, true);
            var inwards = Vector2.Normalize(forecourt.Centre - city.Streets.Nodes.MinBy(node => Vector2.DistanceSquared(node.At, forecourt.Centre))!.At);
            while (!free.IsEmpty && JunctionFloor.WidestSpot(free) is { Room: > TreeRoom } spot)
            {
                bool hasKiosk = isFirst && spot.Room > KioskRoom && ground.TryPut(Thing.Facing(Kiosk, spot.Middle, inwards), isByStreet: true, FromFootway);
                if (!hasKiosk && styles.At(spot.Middle + inwards * QuarterLine).Tree is { Length: > 0 } tree
                    && ground.TryPut(new(tree, spot.Middle, 0), isByStreet: true, FromFootway))
                    ground.TryPut(Thing.Facing(TreePit, spot.Middle, inwards), isByStreet: true);
                (free, isFirst) = (free.Without(Area.Disc(spot.Middle, ForecourtTreesApart)), false);
            }
        }
    }

    /// <summary>Places a lit post at an end of an island or a median, where drivers would run onto it at night.</summary>
    /// <param name="inwards">The direction from that end to the other.</param>
    public void LightEnd(Vector2 end, Vector2 inwards, float farthest)
    {
        for (float away = FromEnd; away < farthest; away += EndStep)
            if (ground.TryPut(Thing.Facing(IslandPost, end + inwards * away, -inwards), isByStreet: true)) return;
    }

    /// <summary>Places a lamp in the middle of a turning circle, with flowers and topiary round it.</summary>
    private void PlantIsland(StreetNode node)
    {
        const int plants = 4;
        ground.TryPut(Thing.Facing(IslandLamp, node.At, node.Turning!.Out), isByStreet: true);
        for (int i = 0; i < plants; i++) ground.TryPut(new(IslandPlant, node.At + FromIslandLamp * Lines.Polar((i + 0.5f) * MathF.Tau / plants), 0), isByStreet: true);
        ground.TryPut(new(IslandFlowers, node.At, 0), isByStreet: true);
    }

    /// <summary>Places things round the turning circle at the end of a street, with their fronts to its middle.</summary>
    public void LineCircle(StreetNode node, QuarterStyles styles)
    {
        if (!RoadSurfaces.HasIsland(node) || styles.At(node.At).Circle is not { Length: > 0 } things) return;
        float rim = RoadSurfaces.TurningRadius + node.Turning!.Edge.Kind.Pavement + FromCircle;
        int places = (int)(rim * MathF.Tau / RoundCircleApart);
        for (int i = 0; i < places; i++)
        {
            if (things[i % things.Length] is not { Length: > 0 } thing) continue;
            var outwards = Lines.Polar(node.Turning.Angle + (i + 0.5f) * MathF.Tau / places);
            ground.TryPut(Thing.Facing(thing, node.At + outwards * (rim + city.Plan.Things[thing].Depth / 2), -outwards), isByStreet: true);
        }
    }

    /// <summary>Places a signpost on the right of those who drive towards a junction.</summary>
    private void PutSignpost(StreetArm arm)
    {
        if (arm.Edge.Length < arm.Setback + 2 * BeforeStopLine) return;
        var spot = arm.At(arm.Setback + BeforeStopLine);
        var towards = arm.AtStart ? -spot.Ahead : spot.Ahead;
        ground.TryPut(Thing.Facing(Signpost, spot.Point + Lines.Right(towards) * (arm.Edge.Kind.HalfWidth + BesideKerb), -towards), isByStreet: true);
    }

    /// <summary>Places bollards along the kerb of every corner, and behind them what the quarter has along its pavements.</summary>
    public void LineCorners(StreetNode node, QuarterStyles styles)
    {
        var arms = node.Arms.Where(arm => arm.Edge.Kind.ForCars).ToList();
        if (arms.Exists(arm => arm.Edge.Street.Level != 0 || arm.Edge.Kind.Cobbled) || arms.TrueForAll(arm => arm.Edge.Kind.Pavement == 0)) return;
        var chance = new Random(node.Id);
        foreach (var kerb in KerbsOf(node, arms.Max(arm => new Vector2(arm.Setback, arm.Edge.Kind.HalfWidth).Length()) + PastCorner))
        {
            float length = Lines.Length(kerb);
            if (length < ShortestKerb) continue;
            for (float along = BollardsApart / 2; along < length; along += BollardsApart)
                if (!TryBehind(Lines.At(kerb, along), Bollard, FromKerb, berth: 0)) TryBehind(Lines.At(kerb, along), Bollard, CloseToKerb, berth: 0);
            for (float along = ThingsApart / 2; along < length; along += ThingsApart)
            {
                var spot = Lines.At(kerb, along);
                var style = styles.At(spot.Beside(QuarterLine));
                // Those who take the corner need the room that people take at a table or a stall.
                string[] things = [.. style.Back.Concat(style.Kerb).Where(thing => thing != "" && city.Plan.Things[thing].People == null)];
                if (things.Length == 0) continue;
                string thing = things[chance.Next(things.Length)];
                if (city.Plan.Things[thing].On != Mount.Ground) continue;
                foreach (float away in BehindBollards)
                    if (TryBehind(spot, thing, away, FromFootway)) break;
            }
        }

        bool TryBehind(LineSpot spot, string thing, float away, float berth)
            => ground.TryPut(Thing.Facing(thing, spot.Beside(away + city.Plan.Things[thing].Depth / 2), -Lines.Right(spot.Ahead)), isByStreet: true, berth);
    }

    /// <summary>The kerbs round a junction that lie within a distance from its middle, each with the pavement on its right.</summary>
    private List<List<Vector2>> KerbsOf(StreetNode node, float reach)
    {
        var kerbs = new List<List<Vector2>>();
        bool goesOn = false;
        // It begins in a road, so that no corner is cut in two.
        float first = node.Arms.First(arm => arm.Edge.Kind.ForCars).Angle;
        for (float turn = 0; turn < MathF.Tau; turn += RayTurn)
        {
            var ray = Lines.Polar(first + turn);
            float away = 0;
            for (float step = LongestStep; step > ShortestStep; step /= 2)
                while (away < reach && asphalt.Has(node.At + ray * (away + step))) away += step;
            if (away < reach)
            {
                if (!goesOn) kerbs.Add([]);
                kerbs[^1].Add(node.At + ray * away);
            }
            goesOn = away < reach;
        }
        return kerbs;
    }

    private void Light(StreetNode node, List<StreetArm> arms, bool isWide)
    {
        var masts = new List<Vector2>();
        foreach (var arm in arms)
        {
            foreach (int side in (int[])[1, -1])
                if (masts.Count < (isWide ? arms.Count : 1) && TryMast(node, arm, side, masts) is { } mast)
                {
                    masts.Add(mast);
                    break;
                }
        }
        allMasts.AddRange(masts);
        if (!isWide || masts.Count < 2) return;
        ground.Hang(new Thing(Lantern, node.At, 0) with { Lift = WireHeight });
        foreach (var mast in masts) HangWire(node.At, mast);
    }

    private Vector2? TryMast(StreetNode node, StreetArm arm, int side, List<Vector2> others)
    {
        for (float shift = 0; shift < MostShift; shift++)
        {
            var at = arm.At(arm.Setback + shift).Beside(side * (arm.Edge.Kind.HalfCorridor - FromWall));
            if (others.Exists(other => Vector2.Distance(other, at) < MastsApart)) continue;
            if (ground.TryPut(Thing.Facing(Mast, at, node.At - at), isByStreet: true)) return at;
        }
        return null;
    }

    private void HangWire(Vector2 middle, Vector2 mast)
    {
        var wire = Thing.Facing(Wire, (middle + mast) / 2, Lines.Right(mast - middle));
        ground.Hang(wire with { Stretch = Vector2.Distance(middle, mast) / city.Plan.Things[Wire].Width, Lift = WireHeight });
    }
}
