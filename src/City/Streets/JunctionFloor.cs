using System.Numerics;
using Halyard.City.Paths;
using Halyard.Engine.Geometry;

namespace Halyard.City.Streets;

/// <summary>
/// Finds what tells the floor of one junction from that of the next: setts where lanes and promenades meet streets, a yellow box where main roads
/// cross at nearly right angles, a figure of setts in the middle of other wide ones, bands of dark ones across them, refuges for those who cross, and
/// raised islands and hatching on what no lane needs.
/// </summary>
internal static class JunctionFloor
{
    /// <summary>Widest setback in metres of a junction that is paved with setts.</summary>
    private const float WidestSetts = 17;

    /// <summary>Least sine of the angle between two roads for a yellow box. An oblique one would fill the picture.</summary>
    private const float LeastSine = 0.8f;

    /// <summary>Length in metres of road behind a stop line that is left to people who cross.</summary>
    private const float CrossingRoom = 7;

    /// <summary>
    /// Least setback in metres of a junction with a figure of setts, the limits of that figure's radius, and its distance from kerbs and crossings.
    /// </summary>
    private const float FigureSetback = 7, SmallestFigure = 2.4f, LargestFigure = 9, RoundFigure = 0.8f;

    /// <summary>Least setback in metres of a junction with a painted disc.</summary>
    private const float DiscSetback = 4;

    /// <summary>Largest setback in metres of a junction that keeps its asphalt.</summary>
    private const float WidestAsphalt = 11;

    /// <summary>Largest setback in metres of a junction on whose plain asphalt paint is never far.</summary>
    private const float WidestPainted = 15;

    /// <summary>
    /// One wide junction of so many keeps the rails of a line that no longer runs, up to the asphalt that was laid over them; the least cosine of the bend of a
    /// road that leads straight on, the least sine of the angle between two roads whose rails are joined, and the radius of that curve in metres.
    /// </summary>
    private const int JunctionsForEachRails = 3;

    private const float Opposite = 0.94f, LeastCurve = 0.6f, CurveRadius = 16;

    /// <summary>Largest angle in radians between two pieces of a bent rail.</summary>
    private const float TurnOfRail = 0.05f;

    /// <summary>
    /// Least width in metres of a median that begins again on the junction's side of a crossing, the distance of that refuge from the stripes, how far
    /// it reaches into the junction at most, and how much narrower than the median it is to each side.
    /// </summary>
    private const float RefugeMedian = 1.5f, BeforeStripes = 0.4f, LongestRefuge = 9, RefugeInset = 0.35f;

    /// <summary>Least area in square metres of such a refuge, its least width, and its distance from the middle of a turn, where long vehicles cut in.</summary>
    private const float SmallestRefuge = 2.4f, NarrowestRefuge = 0.8f, RefugeFromTurn = 2.6f;

    /// <summary>One junction of so many has crossings on plain asphalt; on the others setts reach so many metres beyond the stripes.</summary>
    private const int PlainCrossings = 4;

    private const float CrossingRim = 0.35f;

    /// <summary>Ground for raised islands, and for hatching that keeps drivers off what no lane needs.</summary>
    private static readonly Spare Raised = new(1.8f, 2, 1.2f, 4), Hatched = new(1.6f, 0.6f, 1.6f, 8);

    /// <summary>
    /// Distance in metres that kerbs pulled out at corners keep from the middle of a lane, and from that of a turn, where long vehicles cut in; how far
    /// they are rounded; the least width and area in square metres that are worth it; and how far they reach below the old ones.
    /// </summary>
    private const float CornerFromLane = 2.05f, CornerFromTurn = 2.9f, CornerRounding = 3, NarrowestCorner = 0.9f, SmallestCorner = 4, Overlap = 0.03f;

    /// <summary>Least cosine of the angle between a way and a street along which it leads straight on.</summary>
    private const float StraightOn = 0.985f;

    /// <summary>What counts as spare ground of a junction.</summary>
    /// <param name="FromLane">Metres from the middle of a lane.</param>
    /// <param name="FromKerb">Metres from the kerb.</param>
    /// <param name="Narrowest">Least width in metres.</param>
    /// <param name="Smallest">Least area in square metres.</param>
    private readonly record struct Spare(float FromLane, float FromKerb, float Narrowest, float Smallest);

    /// <summary>A pattern of setts in the middle of a wide junction.</summary>
    /// <param name="Dark">What of it is laid with dark ones.</param>
    public readonly record struct Figure(Area Disc, Area Dark);

    public static bool IsPaved(StreetNode node)
    {
        var arms = ArmsOf(node);
        return node is { IsJunction: true, HasSignals: false } && arms.Exists(arm => arm.Edge.Kind.Setts || arm.Edge.Kind.Cobbled)
            && arms.Exists(arm => !arm.Edge.Kind.Cobbled) && arms.TrueForAll(arm => arm.Edge.Street.Level == 0 && arm.Setback < WidestSetts && !arm.Edge.Kind.Signals);
    }

    /// <summary>
    /// What covers those wide junctions that have one floor from kerb to kerb, round their yellow box or their figure: every other one, and all where a figure
    /// alone would be lost.
    /// </summary>
    public static Dictionary<StreetNode, JunctionDesign> DesignsOf(StreetNet streets)
    {
        var designs = JunctionDesign.Choose(
            streets.Nodes.Where(node => IsWide(node) && (SetbackOf(node) > WidestAsphalt || node.Id % 2 == 0 || !HasFigure(node)))
                .OrderByDescending(node => Between(node).Size),
            canBeAsphalt: node => SetbackOf(node) < WidestPainted && BoxOf(node).IsEmpty);
        // Between the setts of curved rails and the kerbs only odd tongues of asphalt would be left.
        foreach (var node in designs.Keys.Where(node => designs[node].Ground == JunctionGround.Asphalt && HasRails(node)).ToList())
            JunctionDesign.Pave(designs, node);
        return designs;
    }

    /// <summary>Where the setts of a junction's floor meet the asphalt of its roads: from kerb to kerb. Paved crossings have a rim of their own.</summary>
    public static IEnumerable<(Vector2 Left, Vector2 Right)> EndsOf(StreetNode node)
        => from arm in ArmsOf(node)
           where arm.IsOnGround && !arm.Edge.Kind.Cobbled && (node.Id % PlainCrossings == 1 || !RoadPainter.HasCrossing(arm.Edge.Kind))
           let end = arm.At(arm.Setback)
           select (end.Beside(-arm.Edge.Kind.HalfWidth), end.Beside(arm.Edge.Kind.HalfWidth));

    /// <summary>Whether the middle of a small junction is bare asphalt, so that a painted disc tells drivers to slow down. One of so many has none.</summary>
    public static bool HasDisc(StreetNode node)
    {
        const int plain = 4;
        var arms = ArmsOf(node);
        return node is { IsJunction: true, HasSignals: false } && node.Id % plain > 0 && arms.Count > 2 && !IsPaved(node) && !IsWide(node)
            && arms.TrueForAll(arm => arm.Edge.Street.Level == 0 && !arm.Edge.Kind.Cobbled) && arms.Max(arm => arm.Setback) >= DiscSetback;
    }

    /// <summary>The middle of the largest circle on each wide junction that no island lies in, and its radius.</summary>
    public static Dictionary<StreetNode, (Vector2 Middle, float Room)> WidestSpots(StreetNet streets, Area islands)
        => streets.Nodes.Where(IsWide).AsParallel().Select(node => (Node: node, Spot: WidestSpot(Between(node).Without(islands))))
            .ToDictionary(found => found.Node, found => found.Spot);

    /// <summary>The pattern on a junction that is laid whole, round its figure. Beyond its kerbs it goes on. Old rails would leave only scraps of one.</summary>
    /// <param name="widest">Its widest spot.</param>
    public static Area PatternOn(StreetNode node, SettsPattern pattern, (Vector2 Middle, float Room) widest)
    {
        if (HasRails(node)) return Area.Empty;
        var main = ArmsOf(node).MaxBy(arm => arm.Edge.Kind.HalfWidth)!;
        bool isRound = HasFigure(node) && SettsFigures.Has(pattern) && IsRoomy(widest.Room);
        var middle = isRound ? widest.Middle : node.At;
        float radius = ArmsOf(node).Max(arm => new Vector2(arm.Setback, arm.Edge.Kind.HalfWidth).Length()) + Vector2.Distance(node.At, middle);
        return new SettsPatterns(middle, isRound ? RadiusOfFigure(widest.Room) : 0, radius, main.Out).Draw(pattern);
    }

    /// <summary>The old rails on a junction: both tracks of a road that leads straight on, and the curves by which they reach the next one.</summary>
    public static IEnumerable<List<Vector2>> RailsOn(StreetNode node)
    {
        if (!HasRails(node)) yield break;
        var arms = ArmsOf(node);
        var (from, to) = StraightOnAt(arms)!.Value;
        foreach (int side in (int[])[-1, 1]) yield return [Track(from, side), Track(to, -side)];
        if (arms.Find(arm => MathF.Abs(Lines.Cross(arm.Out, from.Out)) > LeastCurve) is not { } other) yield break;
        foreach (int side in (int[])[-1, 1])
        {
            Vector2 start = Track(from, side), end = Track(other, -side);
            Vector2 across = -from.Out * 2 * EndOfSetts(node, from), back = -other.Out * 2 * EndOfSetts(node, other);
            if (Lines.Meet(start, start + across, end, end + back, out float share, out _))
                yield return Lines.RoundCorners([start, start + across * share, end], CurveRadius, turnOfPiece: TurnOfRail);
        }

        Vector2 Track(StreetArm arm, int side)
            => arm.At(EndOfSetts(node, arm)).Point + side * Lines.Right(arm.Out) * (arm.Edge.Kind.Median + arm.Edge.Kind.Lane) / 2;
    }

    /// <summary>Metres from the middle of a junction that is laid whole to where the asphalt of a road begins.</summary>
    private static float EndOfSetts(StreetNode node, StreetArm arm)
        => HasPavedCrossing(node, arm) ? arm.Setback + RoadPainter.CrossingDepth + CrossingRim : arm.Setback;

    private static bool HasPavedCrossing(StreetNode node, StreetArm arm)
        => node.IsJunction && node.Id % PlainCrossings != 1 && arm.IsOnGround && RoadPainter.HasCrossing(arm.Edge.Kind);

    private static bool HasRails(StreetNode node)
        => node.Id % JunctionsForEachRails == 0 && IsWide(node) && BoxOf(node).IsEmpty && ArmsOf(node) is var arms && StraightOnAt(arms) != null
            && arms.TrueForAll(arm => arm.Edge.Street is { Level: 0, Rails: false });

    /// <summary>The two ends of the widest road that leads straight on over a junction.</summary>
    private static (StreetArm From, StreetArm To)? StraightOnAt(List<StreetArm> arms)
        => (from one in arms
            from other in arms
            where Vector2.Dot(one.Out, other.Out) < -Opposite
            orderby one.Edge.Kind.HalfWidth + other.Edge.Kind.HalfWidth descending
            select ((StreetArm, StreetArm)?)(one, other)).FirstOrDefault();

    private static bool IsRoomy(float room) => room - RoundFigure >= SmallestFigure;

    private static float RadiusOfFigure(float room) => Math.Min(room - RoundFigure, LargestFigure);

    /// <summary>The crossings of a junction that are paved with setts, so that drivers see from afar where people walk.</summary>
    public static IEnumerable<Area> PavedCrossingsOf(StreetNode node)
        => from arm in ArmsOf(node)
           where HasPavedCrossing(node, arm)
           select Area.Strip(arm.Stem(arm.Setback - CrossingRim, EndOfSetts(node, arm)), arm.Edge.Kind.HalfWidth, Corners.Mitred);

    /// <summary>The floor of a junction from stop line to stop line, without the ramps of bridges.</summary>
    public static Area Between(StreetNode node)
        => Area.Union(
            from arm in ArmsOf(node)
            where arm.Edge.Street.Level == 0
            select Area.Strip(arm.Stem(0, arm.Setback), arm.Edge.Kind.HalfWidth, Corners.Mitred));

    /// <summary>Where nobody may stop: the lanes that two main roads share, if both go on beyond. Empty at most junctions, and at every other of these.</summary>
    public static Area BoxOf(StreetNode node)
    {
        const float inset = 0.3f;
        var arms = ArmsOf(node).OrderByDescending(arm => arm.Edge.Kind.HalfWidth).ToList();
        if (!node.HasSignals || node.Id % 2 == 0 || arms.Count != 4 || arms.Exists(arm => arm.Edge.Street.Level != 0 || arm.Edge.Kind.Pavement == 0)) return Area.Empty;
        var across = arms.FindAll(arm => MathF.Abs(Lines.Cross(arms[0].Out, arm.Out)) > LeastSine);
        return across.Count == 2 ? Through(arms[0]).Shared(Through(across[0])) : Area.Empty;

        Area Through(StreetArm arm)
            => Area.Strip([node.At - arm.Out * 40, node.At + arm.Out * 40], arm.Edge.Kind.HalfWidth - arm.Edge.Kind.SideWidth - inset, Corners.Mitred);
    }

    /// <summary>The figures of setts in the middle of wide junctions that have no box. Each belongs to the pattern round it; on asphalt they take turns.</summary>
    /// <param name="widest">The widest spot of each wide junction.</param>
    /// <param name="designs">The floors of those that are laid whole.</param>
    public static IEnumerable<Figure> FiguresIn(
        StreetNet streets, Dictionary<StreetNode, (Vector2 Middle, float Room)> widest, Dictionary<StreetNode, JunctionDesign> designs)
        => from found in streets.Nodes.Where(node => HasFigure(node) && IsRoomy(widest[node].Room)).Select((node, i) => (Node: node, Turn: i))
           let pattern = designs.GetValueOrDefault(found.Node).Pattern ?? SettsFigures.InTurn(found.Turn)
           where SettsFigures.Has(pattern)
           let main = ArmsOf(found.Node).MaxBy(arm => arm.Edge.Kind.HalfWidth)!
           select new SettsFigures(widest[found.Node].Middle, RadiusOfFigure(widest[found.Node].Room), main.Out).Draw(pattern);

    private static bool HasFigure(StreetNode node)
    {
        bool isPlain = ArmsOf(node).TrueForAll(arm => arm.Edge.Street.Level == 0 && !arm.Edge.Kind.Cobbled);
        return isPlain && IsWide(node) && !HasRails(node) && BoxOf(node).IsEmpty;
    }

    private static bool IsWide(StreetNode node) => node.IsJunction && !IsPaved(node) && SetbackOf(node) >= FigureSetback;

    private static float SetbackOf(StreetNode node) => ArmsOf(node).Max(arm => arm.Setback);

    /// <summary>Finds ground in the middle of junctions that no car needs: room for raised islands, and around them for hatching.</summary>
    public static (Area[] Islands, Area[] Hatches) FindSpare(StreetNet streets, CarLanes lanes, Area roads)
    {
        var (islands, hatches) = (new List<Area>(), new List<Area>());
        foreach (var (node, arms, ways) in PlainJunctions(streets, lanes))
        {
            var floor = Area.Disc(node.At, arms.Max(arm => arm.Setback)).Shared(roads)
                .Without(Area.Union(arms.Select(arm => Area.Strip(arm.Stem(arm.Setback - 1, arm.Setback + CrossingRoom), arm.Edge.Kind.HalfCorridor))));
            var raised = Find(floor, ways, Raised);
            islands.AddRange(raised);
            islands.AddRange(RefugesOf(arms, ways));
            hatches.AddRange(Find(floor.Without(Area.Union(raised).Grow(0.5f)), ways, Hatched));
        }
        return ([.. islands], [.. hatches]);
    }

    /// <summary>
    /// Finds ground at the kerbs of junctions that no car needs, from the last parking bay of one street to the first of the next. The pavement comes
    /// forward there, so that the way across is short.
    /// </summary>
    /// <param name="toBays">Metres from a stop line to the end of the first parking bay.</param>
    public static IEnumerable<Area> FindForecourts(StreetNet streets, CarLanes lanes, Area roads, float toBays)
    {
        foreach (var (node, arms, ways) in PlainJunctions(streets, lanes))
        {
            float reach = arms.Max(arm => arm.Setback) + toBays;
            var floor = Area.Disc(node.At, reach).Shared(roads);
            var driven = Area.Union([
                .. Along(ways, arms, CornerFromLane, CornerFromTurn),
                .. streets.Edges.Where(edge => edge.Kind.ForCars && Lines.Nearest(edge.Line, node.At).Away < reach).Select(BaysOf).Where(bays => !bays.IsEmpty),
            ]).Grow(CornerRounding).Grow(-CornerRounding);
            var spare = floor.Without(driven);
            foreach (var core in spare.Grow(-NarrowestCorner / 2).Parts)
            {
                // A little more than what was taken off, so that no gap stays open to the kerb behind it.
                var corner = core.Grow(NarrowestCorner).Shared(spare).Grow(Overlap);
                if (corner.Size > SmallestCorner && !roads.Contains(corner)) yield return corner;
            }
        }

        // Bridges keep their width up to the stop line.
        Area BaysOf(StreetEdge edge)
        {
            float from = edge.Start.Setback, to = edge.Length - edge.End.Setback;
            if (!edge.HasDeckAt(from + toBays) && !edge.HasDeckAt(to - toBays)) (from, to) = (from + toBays, to - toBays);
            return to - from < 1 ? Area.Empty : Area.Strip(Lines.Part(edge.Line, from, to), edge.Kind.HalfCorridor, Corners.Mitred);
        }
    }

    /// <summary>The junctions on the ground whose roads all have asphalt, with these roads and the ways of cars round each.</summary>
    private static IEnumerable<(StreetNode Node, List<StreetArm> Arms, List<Vector2[]> Ways)> PlainJunctions(StreetNet streets, CarLanes lanes)
    {
        var near = lanes.Points.Where(point => !point.IsParking).ToLookup(point => Cell(point.Ground));
        return from node in streets.Nodes
               where node.IsJunction && !IsPaved(node)
               let arms = ArmsOf(node)
               where arms.TrueForAll(arm => arm.IsOnGround && !arm.Edge.Kind.Cobbled)
               select (node, arms, LinksNear(node.At).ToList());

        static (int X, int Z) Cell(Vector2 at) => ((int)MathF.Floor(at.X / 40), (int)MathF.Floor(at.Y / 40));

        IEnumerable<Vector2[]> LinksNear(Vector2 at)
            => from x in Enumerable.Range(-1, 3)
               from z in Enumerable.Range(-1, 3)
               from point in near[(Cell(at).X + x, Cell(at).Z + z)]
               from link in point.Links
               where !lanes.Points[link].IsParking
               select (Vector2[])[point.Ground, lanes.Points[link].Ground];
    }

    /// <summary>
    /// Islands that continue the middle strips of wide roads on the junction, up to where cars turn: those who cross wait there, and the lanes stay apart.
    /// </summary>
    private static IEnumerable<Area> RefugesOf(List<StreetArm> arms, List<Vector2[]> ways)
    {
        if (!arms.Exists(arm => arm.Edge.Kind.Median >= RefugeMedian)) return [];
        var driven = Area.Union(Along(ways, arms, Raised.FromLane, RefugeFromTurn));
        return from arm in arms
               let half = arm.Edge.Kind.Median / 2 - RefugeInset
               where arm.Edge.Kind.Median >= RefugeMedian && arm.Setback > BeforeStripes + 2 * half
               let first = arm.At(arm.Setback - BeforeStripes - half).Point
               let strip = Area.Strip(arm.Stem(Math.Max(0, arm.Setback - LongestRefuge), arm.Setback - BeforeStripes - half), half).Without(driven)
               // What lies beyond a turn would stand alone in the middle.
               from refuge in strip.Grow(-NarrowestRefuge / 2).Grow(NarrowestRefuge / 2).Parts
               where refuge.Size > SmallestRefuge && refuge.Contains(first)
               select refuge;
    }

    /// <summary>The ground up to a distance in metres beside every way, and up to another beside those on which cars turn.</summary>
    private static IEnumerable<Area> Along(List<Vector2[]> ways, List<StreetArm> arms, float besideLane, float besideTurn)
        => ways.Select(way => Area.Strip(way, IsTurn(way, arms) ? besideTurn : besideLane));

    /// <summary>Whether a way leads from one street into another that lies in another direction.</summary>
    private static bool IsTurn(Vector2[] way, List<StreetArm> arms)
        => !arms.Exists(arm => MathF.Abs(Vector2.Dot(arm.Out, Vector2.Normalize(way[1] - way[0]))) > StraightOn);

    /// <summary>The middle of the largest circle inside an area, to the metre, and its radius, which is 0 where it is too narrow for any.</summary>
    public static (Vector2 Middle, float Room) WidestSpot(Area floor)
    {
        var spots = from x in Enumerable.Range(0, (int)(floor.Max.X - floor.Min.X))
                    from z in Enumerable.Range(0, (int)(floor.Max.Y - floor.Min.Y))
                    let spot = floor.Min + new Vector2(x, z) + new Vector2(0.5f)
                    where floor.Contains(spot)
                    select (Middle: spot, Room: floor.DistanceToEdge(spot));
        return spots.DefaultIfEmpty().MaxBy(found => found.Room);
    }

    private static List<Area> Find(Area floor, List<Vector2[]> ways, Spare spare)
    {
        var free = floor.Grow(-spare.FromKerb).Without(Area.Union(ways.Select(way => Area.Strip(way, spare.FromLane))));
        return [.. free.Grow(-spare.Narrowest / 2).Grow(spare.Narrowest / 2).Simplify(0.1f).Parts.Where(part => part.Size > spare.Smallest)];
    }

    private static List<StreetArm> ArmsOf(StreetNode node) => [.. node.Arms.Where(arm => arm.Edge.Kind.ForCars)];
}
