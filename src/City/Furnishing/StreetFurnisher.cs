using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Land;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>
/// Places things on each side of a street in the style of its quarter, and in every street one small sign that something is wrong with weight.
/// </summary>
internal sealed class StreetFurnisher(CityPlan plan, FreeGround ground, QuarterStyles styles, JunctionFurnisher junctions)
{
    /// <summary>Least widths in metres of a pavement for things at the kerb and for trees, and of a median for the street's own trees.</summary>
    private const float KerbPavement = 2, TreePavement = 3, TreeMedian = 4;

    /// <summary>Spacing in metres on the same side.</summary>
    private const float TreesApart = 14, KerbApart = 7, BackApart = 5, OverApart = 13;

    /// <summary>Metres by which a lamp and a tree may move along their street, to make room for each other.</summary>
    private static readonly float[] LampShifts = [0, 1.5f, -1.5f, 3, 4, -4];

    private static readonly float[] TreeShifts = [0, 1.8f, -1.8f, 3.5f, -3.5f];

    /// <summary>
    /// Of the leaves that wind and tyres gather along kerbs, in metres: from one drift to the next, their distance from the kerb, the steps by which some lie
    /// further out, and the wavelength of the noise that leaves stretches bare.
    /// </summary>
    private const float DriftsApart = 3.1f, DriftFromKerb = 0.42f, DriftStep = 0.3f, SweptStretch = 27;

    private const float DrainsApart = 26, ManholesApart = 47, BillboardsApart = 190, SignTries = 3;

    /// <summary>Clearance in metres to the kerb and to the pavement's back edge, and to the kerb of a narrow pavement.</summary>
    private const float Margin = 0.25f, TightMargin = 0.07f;

    /// <summary>Height in metres above which a thing against a wall fills a pavement, unless it leaves so many metres of it.</summary>
    private const float TallThing = 1.4f, LeastWayPast = 2;

    /// <summary>Distance in metres by which a thing makes room for a fence.</summary>
    private const float BehindFence = 0.5f;

    /// <summary>
    /// Distances in metres behind the pavement: within which a house stands at the street, within which it is seen from there, and at which the
    /// quarter is looked up.
    /// </summary>
    private const float HouseLine = 3, GardenLine = 8, QuarterLine = 12;

    /// <summary>
    /// Search radius in metres for the machine of a place in the plan, the clearance before it, what a wall behind it is worth, and the spacing.
    /// </summary>
    private const float ServiceReach = 60, BeforeMachine = 1.8f, WorthOfWall = 15, ServiceApart = 1.5f;

    /// <summary>Limits of the factor by which things that hang across a street are shortened or stretched.</summary>
    private const float LeastStretch = 0.55f, MostStretch = 1.25f;

    /// <summary>Distance of billboards from a motor road in metres, and their angle towards its traffic in degrees.</summary>
    private const float BillboardAway = 6.5f, BillboardTurn = 50;

    /// <summary>Distance in metres of a billboard from a pavement, from which the camera would else look through it.</summary>
    private const float BillboardBack = 3.5f;

    /// <summary>Distance of a chimney from the wall in metres, and the highest eaves above which it is still seen from the street.</summary>
    private const float ChimneyInset = 0.8f, HighestEaves = 11;

    /// <summary>Height in metres by which a wall lamp makes room for a shop's board.</summary>
    private const float AboveShop = 1.15f;

    /// <summary>Distance in metres from the middle to the kerb from which on tall lamps stand in place of plain ones, and of every other fine one.</summary>
    private const float WideRoad = 8;

    /// <summary>Speed limit in metres a second from which on lamps on the median light the lanes, and their least spacing in metres.</summary>
    private const float FastRoad = 20, MedianLampsApart = 42;

    /// <summary>Light below which a footway is too dark between two pools of light, and the steps in metres in which gaps are sought.</summary>
    private const float LeastLight = 0.035f, GapStep = 6;

    private const string WallLamp = "lamp_wall", MedianLamp = "lamp_twin", TallLamp = "lamp_tall", PlainLamp = "lamp";

    /// <summary>Number of noses for each with works, and how far in metres from the middle of one its things may reach towards the road.</summary>
    private const int NosesPerWorks = 5;

    private const float NoseFront = 0.45f;

    private const string Works = "works", Billboard = "billboard", TreePit = "tree_pit", Drain = "drain", Manhole = "manhole", Bench = "bench";
    private const string Leaves = "leaves", Drift = "drift";

    /// <summary>Distance in metres from the end of a median within which its lit post finds room.</summary>
    private const float FarthestPost = 2;

    private const string Tuft = "grass";

    /// <summary>Metres by which a tuft of grass on a median is narrower than that, from one to the next, and how far it is drawn out.</summary>
    private const float BesideTufts = 1, TuftsApart = 0.9f, TuftStretch = 1.7f;

    /// <summary>The tree of narrow medians, whose crown stays clear of the lanes.</summary>
    private const string SlenderTree = "poplar";

    public void Light(StreetEdge edge)
    {
        var road = edge.Kind;
        if (road.Lamps == 0) return;
        if (road.Median > 0 && road.Speed >= FastRoad)
            foreach (var spot in Roadside.Every(MathF.Max(road.Lamps, MedianLampsApart), edge, 1)) ground.TryPut(spot.Stand(MedianLamp, 0), isByStreet: true);
        if (IsMotorRoad(road)) return;
        foreach (int side in (int[])[1, -1])
        {
            var style = StyleAt(new(edge, edge.Length / 2, side));
            if (style.Lamp == "" || !road.ForCars && !road.Cobbled && !style.HasLitPaths) continue;
            // The two sides take turns, and each begins at its own end so that junctions are lit.
            foreach (var (i, spot) in Roadside.Every(2 * road.Lamps * style.LampGaps, edge, side, side > 0 ? 0.15f : 0.65f).Index())
                PutLamp(road.HalfWidth > WideRoad && (i % 2 == 0 || style.Lamp == PlainLamp) ? TallLamp : style.Lamp, spot);
        }
    }

    /// <summary>Lights the pavements of a bridge's ramp up to its own lamps.</summary>
    public void LightRamp(StreetArm arm)
    {
        float apart = arm.Edge.Kind.Lamps;
        if (apart == 0) return;
        foreach (int side in (int[])[1, -1])
            for (float away = arm.Setback + (side > 0 ? 0.25f : 0.5f) * apart; away < arm.Ramp; away += apart)
            {
                var spot = new Roadside(arm.Edge, arm.AtStart ? away : arm.Edge.Length - away, side);
                ground.TryPut(spot.Stand(TallLamp, arm.Edge.Kind.HalfWidth + TightMargin + plan.Things[TallLamp].Depth / 2), isByStreet: true);
            }
    }

    /// <summary>Places another lamp wherever people would walk through the dark between those that the street has.</summary>
    public void LightGaps(StreetEdge edge, NightLight light)
    {
        var road = edge.Kind;
        if (road.Lamps == 0 || IsMotorRoad(road)) return;
        float footway = road.ForCars ? (road.HalfWidth + road.HalfCorridor) / 2 : 0;
        foreach (var spot in Roadside.OnBothSides(GapStep, edge))
            if (StyleAt(spot) is { Lamp: not "" } style && (road.ForCars || road.Cobbled || style.HasLitPaths) && light.At(spot.At(footway)) < LeastLight)
                PutLamp(style.Lamp, spot);
    }

    /// <summary>Places a machine that people use by the street near a place, best with its back to a wall.</summary>
    public void Serve(string thing, Vector2 place, IEnumerable<StreetEdge> edges)
    {
        var spots = from edge in edges
                    where edge.Kind.Pavement > 0 && Vector2.Distance(edge.At(edge.Length / 2).Point, place) < edge.Length / 2 + ServiceReach
                    from spot in Roadside.OnBothSides(ServiceApart, edge)
                    let away = Vector2.Distance(spot.At(edge.Kind.HalfCorridor), place)
                    where away < ServiceReach
                    orderby away + (WallBehind(spot) == null ? WorthOfWall : 0)
                    select spot;
        if (!spots.Any(spot => TryPut(thing, spot))) return;
        var (machine, kind) = (ground.Things[^1], plan.Things[thing]);
        ground.KeepWay(machine.At, machine.At + machine.Ahead * (kind.Depth / 2 + BeforeMachine), kind.Width / 2);
    }

    /// <summary>Places something where the pavement comes forward at the ends of parking bays: now and then works, else what the quarter has at its kerbs.</summary>
    public void FurnishNoses(IEnumerable<Nose> noses)
    {
        foreach (var (i, nose) in noses.Index())
        {
            var fitting = styles.At(nose.Middle - nose.TowardsRoad * QuarterLine).Kerb
                .Where(thing => thing != "" && plan.Things[thing] is { On: Mount.Ground, Width: < Nose.Length }).ToList();
            string thing = i % NosesPerWorks == 0 || fitting.Count == 0 ? Works : fitting[i % fitting.Count];
            // What is deep stands further back, for the corners towards the road are cut off.
            float back = Math.Max(0, plan.Things[thing].Depth / 2 - NoseFront);
            ground.TryPut(AtKerb(Thing.Facing(thing, nose.Middle - nose.TowardsRoad * back, nose.TowardsRoad)), isByStreet: true);
        }
    }

    public void Furnish(StreetEdge edge)
    {
        var road = edge.Kind;
        var chance = new Random(edge.Seed);
        if (road.ForCars)
        {
            AddIronwork(edge);
            StrewGutters(edge);
        }
        if (road.Median > 0) PlantMedian(edge);
        if (IsMotorRoad(road))
        {
            foreach (var spot in Roadside.Every(2 * BillboardsApart, edge, 1, 0.25f).Concat(Roadside.Every(2 * BillboardsApart, edge, -1, 0.75f)))
                ground.TryPut(Turned(spot.Stand(Billboard, road.HalfWidth + BillboardAway), -BillboardTurn));
            return;
        }
        if (road.Pavement >= TreePavement) PlantTrees(edge);
        foreach (var spot in Roadside.Every(OverApart, edge, 1)) TryPut(StyleAt(spot).Over, spot);
        foreach (var spot in Roadside.OnBothSides(KerbApart, edge)) TryAtKerb(Pick(StyleAt(spot).Kerb), spot);
        if (road.ForCars) AddFences(edge);
        // Beside a path through open land a bench is a rare thing.
        foreach (var spot in Roadside.OnBothSides(road.ForCars || road.Cobbled ? BackApart : 2 * BackApart, edge))
        {
            string thing = Pick(StyleAt(spot).Back);
            // A lane has no room for tables or planters.
            if (!TryPut(thing, spot) && thing != "" && road.Cobbled) TryPut(Bench, spot);
        }

        string Pick(string[] things) => things.Length == 0 ? "" : things[chance.Next(things.Length)];
    }

    /// <summary>
    /// Places the sign that belongs to the street's name; where that one has no room, the next is tried. It stands as near to the street's middle as
    /// possible.
    /// </summary>
    public void AddSignOfTrouble(IGrouping<string, StreetEdge> street)
    {
        var spots = street.OrderByDescending(edge => edge.Length)
            .SelectMany(edge => Roadside.OnBothSides(SignTries, edge).OrderBy(spot => MathF.Abs(spot.Along - edge.Length / 2))).ToList();
        int first = street.Key.Sum(letter => letter);
        for (int i = 0; i < plan.Signs.Length; i++)
        {
            string sign = plan.Signs[(first + i) % plan.Signs.Length];
            // The kerb comes last: on a narrow pavement something wide would leave no way past.
            if (spots.Exists(spot => TryPut(sign, spot)) || spots.Exists(spot => TryAtKerb(sign, spot))) return;
        }
    }

    private static bool IsMotorRoad(RoadKind road) => road.ForCars && road.Pavement == 0;

    private static Thing Turned(Thing thing, float degrees) => thing with { Turn = thing.Turn + degrees };

    private FurniturePlan StyleAt(Roadside spot) => styles.At(spot.At(spot.Edge.Kind.HalfCorridor + QuarterLine));

    private string TreeAt(Roadside spot) => spot.Edge.Street.Tree ?? StyleAt(spot).Tree;

    /// <summary>Places a street lamp. Narrow streets have theirs on the walls.</summary>
    private void PutLamp(string lamp, Roadside wished)
    {
        if (junctions.IsLit(wished.At(wished.Edge.Kind.HalfWidth))) return;
        foreach (float shift in LampShifts)
        {
            var spot = wished with { Along = wished.Along + shift };
            if (TryAtKerb(lamp, spot) || spot.Edge.Kind.Cobbled && TryPut(WallLamp, spot) || TryPut(lamp, spot)) return;
        }
    }

    private void PlantMedian(StreetEdge edge)
    {
        if (RoadSurfaces.BetweenCrossings(edge) is { } line)
        {
            junctions.LightEnd(line[0], Vector2.Normalize(line[1] - line[0]), FarthestPost);
            junctions.LightEnd(line[^1], Vector2.Normalize(line[^2] - line[^1]), FarthestPost);
        }
        foreach (var spot in Roadside.Every(TreesApart, edge, 1, 0.75f))
        {
            string tree = edge.Kind.Median > TreeMedian ? TreeAt(spot) : SlenderTree;
            if (tree != "") TryPlant(tree, spot, 0);
        }
    }

    /// <summary>Lets grass grow along the narrow middle strip of a street. The strip alone would be a flat green band.</summary>
    public void StrewMedian(StreetEdge edge)
    {
        if (edge.Kind is { Median: 0 or > TreeMedian } or { Pavement: 0 } || RoadSurfaces.BetweenCrossings(edge) is not { } line) return;
        float size = (edge.Kind.Median - BesideTufts) / plan.Things[Tuft].Width, length = Lines.Length(line) - TuftsApart;
        for (int i = 1; i * TuftsApart < length; i++)
        {
            var spot = Lines.At(line, i * TuftsApart);
            // Drawn out along the kerbs, which stay in sight.
            ground.Hang(Thing.Facing(Tuft, spot.Point, Lines.Right(spot.Ahead) * (i % 2 * 2 - 1)) with { Size = size, Stretch = TuftStretch });
        }
    }

    private void PlantTrees(StreetEdge edge)
    {
        const float fromKerb = 0.78f;
        foreach (var spot in Roadside.OnBothSides(TreesApart, edge, 0.75f))
        {
            string tree = TreeAt(spot);
            if (tree == "") continue;
            float away = edge.Kind.HalfWidth + fromKerb;
            if (TryPlant(tree, spot, away) is { } planted) ground.TryPut(planted.Stand(TreePit, away), isByStreet: true);
        }
    }

    /// <summary>Plants a tree as near as possible to where it is wished, and returns where; null if a lamp or something else leaves no room.</summary>
    private Roadside? TryPlant(string tree, Roadside wished, float away)
    {
        foreach (float shift in TreeShifts)
            if (wished with { Along = wished.Along + shift } is var spot && ground.TryPut(spot.Stand(tree, away), isByStreet: true)) return spot;
        return null;
    }

    private void AddIronwork(StreetEdge edge)
    {
        float gutter = edge.Kind.HalfWidth - plan.Things[Drain].Depth;
        foreach (var spot in Roadside.OnBothSides(DrainsApart, edge, 0.2f)) ground.TryPutOnRoad(spot.Stand(Drain, gutter));
        foreach (var spot in Roadside.Every(ManholesApart, edge, edge.From.Id % 2 * 2 - 1, 0.35f))
            ground.TryPutOnRoad(spot.Stand(Manhole, edge.Kind.OneWay ? 0 : (edge.Kind.Median + edge.Kind.Lane) / 2));
    }

    private void StrewGutters(StreetEdge edge)
    {
        if (edge.Kind.Pavement == 0) return;
        foreach (var (i, spot) in Roadside.OnBothSides(DriftsApart, edge).Index())
        {
            bool isBelowTrees = TreeAt(spot) is { Length: > 0 } tree && plan.Things[tree].Sheds == Leaves;
            if (!isBelowTrees || Mottle.At(spot.At(edge.Kind.HalfWidth), SweptStretch) < 0) continue;
            float away = edge.Kind.HalfWidth - DriftFromKerb - i % 3 * DriftStep;
            ground.TryPutOnRoad(spot.Stand(Drift, away));
        }
    }

    private void AddFences(StreetEdge edge)
    {
        float away = edge.Kind.HalfCorridor + Margin;
        foreach (int side in (int[])[1, -1])
        {
            var posts = Roadside.Every(FreeGround.FencePiece, edge, side).ToList();
            for (int i = 1; i < posts.Count; i++)
                if (StyleAt(posts[i]).Fence is { Length: > 0 } fence && WallBehind(posts[i]) == null)
                    ground.TryFence(fence[i % fence.Length], posts[i - 1].At(away), posts[i].At(away));
        }
    }

    private bool TryAtKerb(string thing, Roadside spot)
    {
        if (thing == "" || spot.Edge.Kind.Pavement < KerbPavement || plan.Things[thing] is not { On: Mount.Ground } kind) return false;
        float margin = spot.Edge.Kind.Pavement < TreePavement ? TightMargin : Margin;
        return ground.TryPut(AtKerb(spot.Stand(thing, spot.Edge.Kind.HalfWidth + margin + kind.Depth / 2)), isByStreet: true);
    }

    /// <summary>Turns a bench at the kerb round, for whoever sits on it would have his feet in the gutter.</summary>
    private static Thing AtKerb(Thing thing) => thing.Kind == Bench ? Turned(thing, 180) : thing;

    /// <summary>Tries to place a thing at the back of the pavement, or on a house's wall there.</summary>
    private bool TryPut(string thing, Roadside spot)
    {
        if (thing == "") return false;
        var kind = plan.Things[thing];
        if (kind.On == Mount.Ground)
        {
            float edge = spot.Edge.Kind.HalfCorridor + Margin;
            if (thing == Billboard) return spot.Edge.Kind.ForCars && ground.TryPut(spot.Stand(thing, edge + BillboardBack));
            return ground.TryPut(spot.Stand(thing, edge + kind.Depth / 2), isByStreet: true)
                || ground.TryPut(spot.Stand(thing, edge + kind.Depth / 2 + BehindFence))
                || (kind.Height < TallThing || spot.Edge.Kind.Pavement - kind.Depth > LeastWayPast)
                    && WallBehind(spot) != null && ground.TryPut(spot.Stand(thing, edge - kind.Depth / 2), isByStreet: true);
        }
        var behind = WallBehind(spot, kind.On == Mount.Roof ? GardenLine : HouseLine);
        if (spot.Edge.HasDeckAt(spot.Along) || behind is not { } wall || HeldBy(wall, thing, kind, spot) is not { } held) return false;
        ground.Hang(held);
        return true;
    }

    private Thing? HeldBy(Wall wall, string thing, ThingKind kind, Roadside spot)
    {
        if (kind.On == Mount.Roof)
        {
            var chimney = Thing.Facing(thing, wall.At - wall.Outwards * ChimneyInset, wall.Outwards) with { Lift = wall.Height - Building.Doorstep };
            return wall is { Height: < HighestEaves, House.RoofHeight: > 0 } && wall.House.Outline.Contains(Area.Disc(chimney.At, kind.Width / 2)) ? chimney : null;
        }
        if (wall.Height < kind.Height) return null;
        if (kind.On == Mount.Wall)
            return wall.Pier is { } pier ? Thing.Facing(thing, pier, wall.Outwards) with { Lift = wall.House.HasShops ? AboveShop : 0 } : null;
        if (WallBehind(spot with { Side = -spot.Side }) is not { } opposite || opposite.Height < kind.Height) return null;
        float stretch = Vector2.Distance(wall.At, opposite.At) / kind.Width;
        if (stretch is < LeastStretch or > MostStretch) return null;
        return Thing.Facing(thing, (wall.At + opposite.At) / 2, Lines.Right(spot.TowardsRoad) * (Math.Abs((int)spot.Along) % 2 * 2 - 1)) with { Stretch = stretch };
    }

    private Wall? WallBehind(Roadside spot, float within = HouseLine) => ground.WallBetween(spot.At(0), spot.At(spot.Edge.Kind.HalfCorridor + within));
}
