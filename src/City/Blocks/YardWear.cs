using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.City.Streets;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>
/// Generates what work leaves on the hardstanding of docks and works: tyre tracks from the street across the yards, oil stains, numbered places for goods,
/// and painted bays before the sheds. A yellow line keeps those on foot from those who drive, and beside it lie old rails. Car parks have a bay for
/// each car, kerbstones and drops of oil.
/// </summary>
internal sealed class YardWear
{
    /// <summary>Distance in metres that tracks keep from walls, and length of a piece of track.</summary>
    private const float FromWall = 2, Step = 2.7f;

    /// <summary>Metres of a yard's edge for each track into it, and square metres for each stain.</summary>
    private const float EdgeForEach = 9, GroundForEach = 50;

    /// <summary>Square metres for each mend or crack.</summary>
    private const float GroundForEachRepair = 24;

    /// <summary>Length of the longest track, width of a tyre and half the distance between two, in metres.</summary>
    private const float LongestTrack = 55, TyreWidth = 0.42f, HalfAxle = 0.8f;

    /// <summary>Painted bays: their width, depth, distance from the wall and width of the line, in metres, and the shortest wall that has them.</summary>
    private const float BayWidth = 4.2f, BayDepth = 4.4f, BayFrom = 0.9f, LineWidth = 0.13f, ShortestWall = 17;

    /// <summary>Half the width and length in metres of a bay in a car park, and the share of bays that have a stain.</summary>
    private const float HalfCarBay = 1.4f, HalfCarLength = 2.5f, StainedBays = 0.4f;

    /// <summary>Width in metres of the kerbstones round the walkways and islands of car parks, and the most that one piece of them covers.</summary>
    private const float KerbWidth = 0.2f, KerbPiece = 8;

    /// <summary>Distance in metres of the yellow line from the pavement, and length of a piece of it.</summary>
    private const float LineFrom = 4.6f, LinePiece = 4;

    /// <summary>
    /// Of the siding between that line and the pavement, in metres: its distance from the pavement, its shortest length and a piece of it; and the least
    /// cosine of the angle between two pieces.
    /// </summary>
    private const float SidingFrom = 2.9f, ShortestSiding = 24, SidingPiece = 2, StraightOn = 0.97f;

    /// <summary>
    /// Of the places for goods, in metres: their distance from walls and other floors, the length of a piece of their outline, and the width, height and
    /// strokes of a digit.
    /// </summary>
    private const float FromPlace = 0.9f, OutlinePiece = 3, DigitWidth = 0.9f, DigitHeight = 2, Brush = 0.2f;

    private readonly BlockMap blocks;
    private readonly Ground ground;
    private readonly Area closed;
    private readonly Area walls;

    public YardWear(BlockMap blocks, Ground ground)
    {
        (this.blocks, this.ground) = (blocks, ground);
        closed = Area.Union([
            .. blocks.Built.Buildings.Where(building => building.Form is BuildingForm.Shed or BuildingForm.Stack).Select(building => building.Outline),
            .. blocks.Sites.Select(site => site.Area), .. blocks.Built.Yards.Where(yard => yard.Surface != Surfaces.Hardstanding).Select(yard => yard.Area),
        ]);
        walls = closed.Grow(FromWall);
        var besidePlaces = closed.Grow(FromPlace);
        Places = [.. Yards.AsParallel().AsOrdered()
            .SelectMany(yard => GoodsPlace.In(yard, yard.Area.Grow(-LineFrom - LineWidth, Corners.Mitred).Without(besidePlaces)))];
    }

    public GoodsPlace[] Places { get; }

    private IEnumerable<Block> Yards => blocks.Blocks.Where(block => block.Kind.Form is BlockForm.Shed or BlockForm.Stack);

    public IEnumerable<RoadMark> Find()
        => [.. Yards.AsParallel().AsOrdered().SelectMany(TracksOn), .. Places.SelectMany(LinesOf), .. FindLines(), .. FindSidings(), .. FindCarParks(),
            .. FindKerbs()];

    private IEnumerable<RoadMark> LinesOf(GoodsPlace place)
    {
        var outline = Lines.Divide([.. place.Corners, place.Corners[0]], OutlinePiece);
        for (int i = 1; i < outline.Count; i++) yield return Line(MarkKind.Line, outline[i - 1], outline[i], LineWidth);
        if (place.IsKeptClear)
        {
            foreach (var (from, to) in place.Hatching) yield return Line(MarkKind.Divider, from, to, Brush);
            yield break;
        }
        var up = Lines.Right(place.Along);
        foreach (var (from, to) in RoadLettering.Write($"{place.Number}", place.At - up * DigitHeight / 2, up, DigitWidth, DigitHeight, Brush))
            yield return Line(MarkKind.Line, from, to, Brush);
    }

    private IEnumerable<RoadMark> FindLines()
    {
        var open = new AreaFinder(Area.Union(Yards.Select(block => block.Area)).Grow(-LineWidth).Without(closed));
        foreach (var ring in Yards.SelectMany(block => block.Area.Grow(-LineFrom, Corners.Mitred).Rings))
        {
            var posts = Lines.Divide([.. ring, ring[0]], LinePiece);
            for (int i = 1; i < posts.Count; i++)
                if (open.Has(posts[i - 1]) && open.Has(posts[i])) yield return Line(MarkKind.Divider, posts[i - 1], posts[i], LineWidth);
        }
        foreach (var bay in blocks.Built.Bays.Select(bay => bay.Outline))
            for (int i = 0; i < bay.Length; i++) yield return Line(MarkKind.Divider, bay[i], bay[(i + 1) % bay.Length], LineWidth);
        foreach (var shed in blocks.Built.Buildings.Where(building => building.Form == BuildingForm.Shed))
            for (int i = 0; i < shed.Corners.Length; i++)
                if ((shed.Seed + i) % 3 > 0)
                    foreach (var mark in BaysBefore(shed.Corners[i], shed.Corners[(i + 1) % shed.Corners.Length]))
                        if (open.Has(mark.From) && open.Has(mark.To)) yield return mark;
    }

    /// <summary>The rails beside the streets, from which goods were once unloaded, along every long and straight edge of a yard.</summary>
    private IEnumerable<RoadMark> FindSidings()
    {
        var open = new AreaFinder(Area.Union(Yards.Select(block => block.Area)).Without(closed.Grow(SidingFrom / 2)));
        foreach (var ring in Yards.SelectMany(block => block.Area.Grow(-SidingFrom, Corners.Mitred).Rings))
        {
            List<List<Vector2>> runs = [[]];
            foreach (var at in Lines.Divide([.. ring, ring[0]], SidingPiece))
            {
                bool isOpen = open.Has(at);
                if (!isOpen || Turns(runs[^1], at)) runs.Add([]);
                if (isOpen) runs[^1].Add(at);
            }
            foreach (var mark in runs.Where(run => run.Count * SidingPiece > ShortestSiding).SelectMany(DockRails.Lay))
                yield return Line(mark.Kind, mark.From, mark.To, mark.Width);
        }

        static bool Turns(List<Vector2> run, Vector2 next)
            => run is [.., var before, var last] && Vector2.Dot(Vector2.Normalize(last - before), Vector2.Normalize(next - last)) < StraightOn;
    }

    private IEnumerable<RoadMark> FindCarParks()
    {
        var painted = new HashSet<Vector2>();
        foreach (var car in blocks.Built.Things.Where(thing => thing.Kind == ThingKind.Car))
        {
            var chance = new Random(car.Seed);
            Vector2 ahead = car.Ahead * HalfCarLength, right = Lines.Right(car.Ahead) * HalfCarBay;
            if (chance.NextSingle() < StainedBays) yield return Line(MarkKind.Seam, car.At + ahead * 0.3f, car.At + ahead * 0.55f, 0.45f);
            foreach (var side in (Vector2[])[car.At - right, car.At + right])
                // Neighbours share a line.
                if (painted.Add(Vector2.Round(side))) yield return Line(MarkKind.Bay, side - ahead, side + ahead, LineWidth);
        }
    }

    private IEnumerable<RoadMark> FindKerbs()
    {
        foreach (var yard in blocks.Built.Yards.Where(yard => yard.IsKerbed && yard.Surface != Surfaces.Cobbles))
        {
            // The outer edge of a walkway lies along walls.
            bool isWalkway = yard.Surface == Surfaces.Paving;
            foreach (var ring in isWalkway ? yard.Area.Parts.SelectMany(part => part.Holes) : yard.Area.Rings)
                for (int i = 0; i < ring.Length; i++)
                {
                    var posts = Lines.Divide([ring[i], ring[(i + 1) % ring.Length]], KerbPiece);
                    for (int k = 1; k < posts.Count; k++)
                        yield return Line(isWalkway ? MarkKind.Border : MarkKind.Edging, posts[k - 1], posts[k], KerbWidth);
                }
        }
    }

    private IEnumerable<RoadMark> TracksOn(Block block)
    {
        var chance = new Random(block.Seed);
        var tracks = new List<RoadMark>();
        var free = block.Area.Without(walls);
        var open = new AreaFinder(free);
        foreach (var ring in block.Area.Rings)
        {
            Vector2[] edge = [.. ring, ring[0]];
            float length = Lines.Length(edge);
            for (float along = EdgeForEach * chance.NextSingle(); along < length; along += EdgeForEach * Between(0.5f, 1.5f))
            {
                var spot = Lines.At(edge, along);
                float side = open.Has(spot.Beside(1)) ? 1 : -1;
                Drive(spot.Beside(side * 0.1f), Lines.Right(spot.Ahead) * side);
            }
        }
        Vector2 min = free.Min, size = free.Max - min;
        for (int i = 0; i < size.X * size.Y / GroundForEach; i++)
        {
            var at = min + size * new Vector2(chance.NextSingle(), chance.NextSingle());
            if (open.Has(at)) Spill(at, Between(0.35f, 1.1f));
        }
        tracks.AddRange(free.Parts.SelectMany(new PavementWear(ground, open).FindOn));
        for (int i = 0; i < size.X * size.Y / GroundForEachRepair; i++)
        {
            var at = min + size * new Vector2(chance.NextSingle(), chance.NextSingle());
            if (!open.Has(at)) continue;
            if (chance.Next(2) == 0) tracks.AddRange(Repairs.Crack(at, chance).TakeWhile(mark => open.Has(mark.To)).Select(mark => mark.OnPavement(ground)));
            else Mend(at, chance.Next(2) == 0 ? Vector2.UnitX : Vector2.UnitY);
        }
        return tracks;

        // Broken concrete is filled with asphalt, in line with the joints of the bays.
        void Mend(Vector2 at, Vector2 ahead)
        {
            float width = Between(0.6f, 1.5f);
            Vector2 end = at + ahead * Between(0.9f, 2.8f), aside = Lines.Right(ahead) * width / 2;
            if (open.Has(at - aside) && open.Has(at + aside) && open.Has(end - aside) && open.Has(end + aside)) tracks.Add(Line(MarkKind.Patch, at, end, width));
        }

        void Drive(Vector2 at, Vector2 ahead)
        {
            ahead = Turned(ahead, Between(-30, 30));
            float bend = Between(-7, 7);
            for (int steps = (int)(LongestTrack * Between(0.3f, 1) / Step); steps > 0; steps--)
            {
                var next = at + ahead * Step;
                if (!open.Has(next)) return;
                var turned = Turned(ahead, bend);
                foreach (float side in (ReadOnlySpan<float>)[-HalfAxle, HalfAxle])
                    tracks.Add(Line(MarkKind.Tyre, at + Lines.Right(ahead) * side, next + Lines.Right(turned) * side, TyreWidth));
                (at, ahead) = (next, turned);
            }
        }

        void Spill(Vector2 at, float radius) => tracks.Add(Line(MarkKind.Stain, at - Vector2.UnitY * radius, at + Vector2.UnitY * radius, 2 * radius));

        float Between(float least, float most) => float.Lerp(least, most, chance.NextSingle());
    }

    private IEnumerable<RoadMark> BaysBefore(Vector2 from, Vector2 to)
    {
        float length = Vector2.Distance(from, to);
        if (length < ShortestWall) yield break;
        Vector2 along = (to - from) / length, outwards = Lines.Right(along);
        int bays = (int)((length - 2) / BayWidth);
        for (int i = 0; i <= bays; i++)
        {
            var post = from + along * ((length - bays * BayWidth) / 2 + i * BayWidth);
            yield return Line(MarkKind.Divider, post + outwards * BayFrom, post + outwards * (BayFrom + BayDepth), LineWidth);
        }
    }

    private RoadMark Line(MarkKind kind, Vector2 from, Vector2 to, float width) => new RoadMark(kind, from, to, width).OnPavement(ground);

    private static Vector2 Turned(Vector2 ahead, float degrees) => Vector2.Transform(ahead, Matrix3x2.CreateRotation(float.DegreesToRadians(degrees)));
}
