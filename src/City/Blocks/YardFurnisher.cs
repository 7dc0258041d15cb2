using System.Numerics;
using Halyard.City.Land;
using Halyard.City.Look;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>
/// Fills open ground with one of the yards of its kind of block, in rows along its longer side. Its things are only requests until the whole city is
/// furnished, and those that find no room are left out.
/// </summary>
internal sealed class YardFurnisher(CityPlan plan, BlockKind kind, Random random, BuiltBlock built)
{
    /// <summary>Largest yard in square metres; larger courtyards have several uses.</summary>
    private const float LargestYard = 900;

    /// <summary>Least area in square metres of a yard with a walkway and lamps, and their spacing in metres.</summary>
    private const float LeastWideYard = 250, LampsApart = 17;

    /// <summary>Least area in square metres of a service alley with a floor of its own, and the distance in metres of its gutter from the walls.</summary>
    private const float LeastAlley = 20, FromGutter = 1.9f;

    private const int MostHalvings = 6;

    /// <summary>Wavelengths in metres of the noise that places patches of plants and groves.</summary>
    private const float PatchSize = 40, GroveSize = 140;

    /// <summary>Share of the places in a group of goods that hold another kind, and the most degrees by which something stands askew.</summary>
    private const float OddGoods = 0.4f, Askew = 5;

    /// <summary>Gap in metres between the things of a group, and the room of a scattered one as a multiple of its size.</summary>
    private const float GroupGap = 0.12f, StrewnSpread = 1.15f;

    /// <summary>By how many metres the bay that is marked out for a group is wider than its things.</summary>
    private const float BesideGoods = 1.6f;

    /// <summary>Length in metres of a bay in a car park, and the overlap by which bays side by side become one area.</summary>
    private const float BayLength = 5, Seam = 0.02f;

    /// <summary>What lies below groups of goods, which would wear holes into the concrete.</summary>
    private static readonly GroundCover GoodsFloor = new(Surfaces.Asphalt, new(0.62f, 0.6f, 0.58f));

    /// <summary>Side in metres of the bed round a tree that stands on flags.</summary>
    private const float BedSide = 2.9f;

    /// <summary>What grows in such beds and on the islands of a car park, below trees and lamps.</summary>
    private const string IslandPlants = "flowers", SmallTree = "topiary";

    public void Furnish(Area open, Area passages, int halvings = 0)
    {
        if (kind.Border is { } border && halvings == 0) Fill(plan.Yards[border], open.Without(passages));
        if (kind.Yards is not { } names || open.Size < 45) return;
        string name = names[random.Next(names.Length)];
        if (name == "") return;
        var yard = plan.Yards[name];
        if (yard.Ground != null && open.Size > LargestYard && halvings < MostHalvings && LongBox.Around(open) is { } whole)
        {
            var half = whole.Slice(-5, whole.Length / 2);
            foreach (var part in open.Shared(half).Parts) Furnish(part, passages, halvings + 1);
            foreach (var part in open.Without(half).Parts) Furnish(part, passages, halvings + 1);
            return;
        }
        bool isWide = open.Size > LeastWideYard;
        var inner = isWide && yard.Walk > 0 ? open.Grow(-yard.Walk, Corners.Mitred) : open;
        Lay(GroundCover.Pavement, open.Without(inner));
        if (yard.Things.Contains(ThingKind.Car))
        {
            LayOutCarPark(yard, inner, passages);
            return;
        }
        int first = built.Things.Count;
        if (isWide && yard.Lit && LongBox.Around(inner) is { } box)
            foreach (float along in Rows(box.Length, LampsApart))
                foreach (float across in Rows(box.Width, LampsApart)) built.Things.Add(new(kind.Lamp, box.At(along, across), box.Turn));
        Fill(yard, open.Grow(-1.8f, Corners.Mitred).Without(passages.Grow(1)));
        if (yard.Ground is not { } tint) return;
        var beds = yard.Surface == Surfaces.Paving ? PlantBeds(inner, first) : Area.Empty;
        Lay(GroundCover.Of(BlockForm.Green), beds);
        Lay(new(yard.Surface, tint), inner.Without(beds), isKerbed: false);
    }

    /// <summary>Gives each tree on flags a bed of flowers, in line with its yard.</summary>
    /// <param name="first">Index of the first thing on that yard.</param>
    private Area PlantBeds(Area flags, int first)
    {
        if (LongBox.Around(flags) is not { } box) return Area.Empty;
        var beds = new List<Area>();
        foreach (var tree in built.Things.Skip(first).Where(thing => plan.Things[thing.Kind].Crown > 0).ToArray())
        {
            var bed = Area.Box(tree.At, new(BedSide, BedSide), box.Turn);
            if (!flags.Contains(bed)) continue;
            beds.Add(bed);
            PlantBed(tree.At);
        }
        return Area.Union(beds);
    }

    /// <summary>Plants flowers below a tree or a lamp, and a small tree that takes its place where that one finds no room.</summary>
    private void PlantBed(Vector2 at) => built.Things.AddRange([new(IslandPlants, at, 0), new(SmallTree, at, 0)]);

    public void Plant(Area open)
    {
        if (open.IsEmpty) return;
        var inside = new AreaFinder(open);
        Vector2 min = open.Min, size = open.Max - min;
        int wanted = (int)(size.X * size.Y * kind.Trees / 100);
        for (int i = 0; i < wanted; i++)
        {
            var at = min + new Vector2(size.X * random.NextSingle(), size.Y * random.NextSingle());
            // Trees stand in groves, not in an even carpet.
            bool isInGrove = Mottle.At(at, GroveSize) > -0.1f + 0.25f * random.NextSingle();
            if (isInGrove && inside.Has(at)) built.Things.Add(new(PickTree(), at, 0));
        }
    }

    public void Fill(YardKind yard, Area open)
    {
        if (yard.Rim > 0) LineRim(yard, open);
        else FillRows(yard, open);
    }

    /// <summary>Lays a service alley with setts that fall towards a gutter in its middle, and lines its walls.</summary>
    public void FurnishAlley(Area alley, Area passages)
    {
        if (alley.Size < LeastAlley) return;
        var gutter = alley.Grow(-FromGutter, Corners.Mitred);
        Lay(GroundCover.OldStreet, alley.Without(gutter), isKerbed: false);
        Lay(GroundCover.DarkSetts, gutter, isKerbed: false);
        if (kind.Alleys is { } things) Fill(plan.Yards[things], alley.Without(passages));
    }

    private void LayOutCarPark(YardKind yard, Area drive, Area passages)
    {
        List<Area> bays = [], islands = [];
        int next = random.Next(yard.Things.Length);
        foreach (var part in drive.Without(passages.Grow(1)).Parts)
        {
            if (LongBox.Around(part) is not { } box) continue;
            float lane = yard.Apart.X - BayLength;
            foreach (float along in Places((int)((box.Length + lane) / yard.Apart.X), box.Length, yard.Apart.X))
                foreach (float across in Places((int)(box.Width / yard.Apart.Y), box.Width, yard.Apart.Y))
                {
                    var at = box.At(along, across);
                    var bay = Area.Box(at, new(yard.Apart.Y + Seam, BayLength), box.Turn);
                    if (!part.Contains(bay)) continue;
                    string thing = yard.Things[next++ % yard.Things.Length];
                    bool isIsland = thing is not ("" or ThingKind.Car);
                    (isIsland ? islands : bays).Add(bay);
                    if (thing != "") built.Things.Add(new(thing == "tree" ? PickTree() : thing, at, box.Turn));
                    if (isIsland) PlantBed(at);
                }
        }
        Area green = Area.Union(islands), setts = Area.Union(bays).Without(green);
        Lay(GroundCover.Of(BlockForm.Green), green);
        Lay(GroundCover.OldStreet, setts);
        Lay(new(yard.Surface, yard.Ground ?? PaintColour.White), drive.Without(green).Without(setts), isKerbed: false);
    }

    private void Lay(GroundCover cover, Area area, bool isKerbed = true)
    {
        if (!area.IsEmpty) built.Yards.Add(new(area, cover.Surface, cover.Tint, isKerbed));
    }

    private void LineRim(YardKind yard, Area open)
    {
        foreach (var ring in open.Grow(-yard.Rim).Rings)
        {
            Vector2[] line = [.. ring, ring[0]];
            float length = Lines.Length(line);
            int count = (int)(length / yard.Apart.X);
            for (int i = 0; i < count; i++)
            {
                var part = Lines.Part(line, length * i / count, length * (i + 1) / count);
                string thing = yard.Things[i % yard.Things.Length];
                if (thing != "") built.Things.Add(Thing.Facing(thing, (part[0] + part[^1]) / 2, Lines.Right(part[0] - part[^1])));
            }
        }
    }

    private void FillRows(YardKind yard, Area open)
    {
        if (LongBox.Around(open) is not { } box) return;
        var inside = new AreaFinder(open);
        int next = random.Next(yard.Things.Length);
        var shift = new Vector2(PatchSize * random.NextSingle());
        foreach (float across in Rows(box.Width, yard.Apart.Y))
            foreach (float along in Rows(box.Length, yard.Apart.X))
            {
                string thing = yard.Things[next++ % yard.Things.Length];
                var at = box.At(along, across) + Push(yard.Loose);
                if (thing == "" || yard.Patchy && Mottle.At(at + shift, PatchSize) < random.NextSingle() * 0.5f - 0.2f || !inside.Has(at)) continue;
                var middle = new Thing(thing == "tree" ? PickTree() : thing, at, box.Turn + Disorder(yard) * random.NextSingle());
                if (yard.Group is not { } group)
                {
                    built.Things.Add(middle);
                    continue;
                }
                var members = GroupRound(middle, group, yard.IsStrewn).Where(member => inside.Has(member.At));
                // Goods are fetched from both ends.
                if (yard.Mixed) members = members.Skip(random.Next(2)).SkipLast(random.Next(3)).Select(member => Restock(member, yard));
                built.Things.AddRange(members);
                if (yard.Ground == null) continue;
                var room = new Vector2(plan.Things[thing].Width, plan.Things[thing].Depth) * group + new Vector2(BesideGoods);
                var bay = Area.Box(at, room, middle.Turn + 90);
                if (!Array.TrueForAll(bay.Outline, inside.Has)) continue;
                built.Bays.Add(bay);
                Lay(GoodsFloor, bay, isKerbed: false);
            }
    }

    /// <summary>A group of things around another one: side by side with the same heading or, if scattered, further apart and in less order.</summary>
    private IEnumerable<Thing> GroupRound(Thing middle, Vector2 count, bool isStrewn)
    {
        var size = plan.Things[middle.Kind];
        var step = new Vector2(size.Width, size.Depth) * (isStrewn ? StrewnSpread : 1) + new Vector2(GroupGap);
        var first = middle with { Turn = middle.Turn + 90 };
        for (int row = 0; row < count.Y; row++)
            for (int column = 0; column < count.X; column++)
            {
                var off = (new Vector2(column, row) - (count - Vector2.One) / 2) * step;
                yield return first with { At = first.SpotOf(new(off.X, 0, off.Y)) + Push(isStrewn ? step.Y / 2 : 0) };
            }
    }

    /// <summary>What lies in one place of a group of goods, for some were put where there was room.</summary>
    private Thing Restock(Thing member, YardKind yard)
    {
        var size = plan.Things[member.Kind];
        string[] fitting = [.. yard.Things.Where(thing => thing != "" && plan.Things[thing].Width <= size.Width && plan.Things[thing].Depth <= size.Depth)];
        string kind = random.NextSingle() < OddGoods ? fitting[random.Next(fitting.Length)] : member.Kind;
        return member with { Kind = kind, Turn = member.Turn + Askew * (2 * random.NextSingle() - 1) };
    }

    private Vector2 Push(float most) => new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 2 * most;

    /// <summary>Positions of rows: as many as fit, but at least one, with equal margins.</summary>
    private static IEnumerable<float> Rows(float length, float apart) => Places(Math.Max(1, (int)MathF.Round(length / apart)), length, apart);

    private static IEnumerable<float> Places(int count, float length, float apart)
        => Enumerable.Range(0, count).Select(place => length / 2 + (place - (count - 1) / 2f) * apart);

    private string PickTree() => kind.Woods is { } woods ? woods[random.Next(woods.Length)] : "lime";

    private static float Disorder(YardKind yard) => yard.IsStrewn ? 360 : yard.Loose * 20;
}
