/*
 * Checks the plane geometry of Area and the searches of AreaIndex against sizes worked out by hand
 * or against a second way to the same answer. Square, ten by ten about the origin, is the common
 * operand. Random cases come from a fixed seed, so a failure returns on the next run. An index is
 * filled first and searched afterwards; once searched, it refuses further areas.
 */
using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.Engine.Tests.Geometry;

public sealed class AreaTests
{
    /// <summary>
    /// Box takes the centre, not a corner: this one reaches from -5 to 5 both ways.
    /// </summary>
    private static readonly Area Square = Area.Box(Vector2.Zero, new(10, 10));

    [Fact]
    public void Sums_of_areas_keep_their_sizes()
    {
        var half = Area.Box(new(5, 0), new(10, 10));
        Assert.Equal(150, Area.Union(Square, half).Size, 0.01f);
        Assert.Equal(50, Square.Shared(half).Size, 0.01f);
        Assert.Equal(50, Square.Without(half).Size, 0.01f);
        // Mitred corners stay square, which gives 12 by 12. The default rounds them, about 100 +
        // 40 + pi = 143.14, with some slack for arcs made of straight pieces. Shrinking by 6
        // passes the half width of 5 and leaves nothing.
        Assert.Equal(144, Square.Grow(1, Corners.Mitred).Size, 0.01f);
        Assert.InRange(Square.Grow(1).Size, 142.8f, 143.2f);
        Assert.True(Square.Grow(-6).IsEmpty);
    }

    [Fact]
    public void A_rectangle_grows_as_the_same_outline_does()
    {
        var random = new Random(1);
        for (int i = 0; i < 1000; i++)
        {
            var size = new Vector2(0.05f + random.NextSingle() * 5, 0.05f + random.NextSingle() * 2);
            var box = Area.Box(new(random.NextSingle() * 900, random.NextSingle() * -900), size, random.Next(360));
            Assert.Equal(Area.Of(box.Outline).Grow(0.35f, Corners.Mitred).Outline, box.Grow(0.35f, Corners.Mitred).Outline);
        }
    }

    [Fact]
    public void Neighbours_that_only_touch_leave_no_stray_lines_behind()
    {
        // The two meet along x = 5 alone, so what they share must add nothing to the 100 of
        // Square.
        var beside = Area.Box(new(10, 0), new(10, 10));
        var shared = Square.Shared(beside);
        Assert.Equal(0, shared.Size);
        Assert.Equal(100, Area.Union(Square, shared).Without(beside).Size, 0.01f);
    }

    [Fact]
    public void Triangles_cover_an_area_with_a_hole_and_turn_one_way()
    {
        var ring = Square.Without(Area.Box(Vector2.Zero, new(4, 4), 30));
        var mesh = ring.Triangulate();
        float sum = 0;
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            var a = mesh.Points[mesh.Triangles[i]];
            var ab = mesh.Points[mesh.Triangles[i + 1]] - a;
            var ac = mesh.Points[mesh.Triangles[i + 2]] - a;
            // Half the cross product is positive if the corners run counterclockwise with y up.
            // The sum is 100 - 16 = 84; a filled hole would make it 100.
            float size = (ab.X * ac.Y - ab.Y * ac.X) / 2;
            Assert.True(size > 0);
            sum += size;
        }
        Assert.Equal(84, sum, 0.05f);
    }

    [Fact]
    public void Rings_have_the_land_on_their_left()
    {
        var ring = Square.Without(Area.Disc(Vector2.Zero, 2));
        foreach (var outline in ring.Rings)
        {
            var middle = (outline[0] + outline[1]) / 2;
            var along = Vector2.Normalize(outline[1] - outline[0]);
            // (-Y, X) is the edge's direction turned a quarter to the left. The rim of the hole
            // must therefore run the opposite way round from the outer ring.
            Assert.True(ring.Contains(middle + new Vector2(-along.Y, along.X) * 0.1f));
        }
    }

    [Fact]
    public void An_area_reaches_into_a_disc_exactly_where_it_overlaps_the_octagon_in_it()
    {
        var random = new Random(1);
        Area[] areas =
        [
            Area.Box(new(3, 4), new(6, 2), 30), Square.Without(Area.Disc(Vector2.Zero, 4)), Area.Of([new(0, 0), new(9, 1), new(2, 2), new(1, 9)]),
            Area.Union(Area.Box(new(-6, 0), new(3, 3)), Area.Disc(new(6, 0), 2)), Area.Empty,
        ];
        for (int i = 0; i < 5000; i++)
        {
            var (centre, radius, area) = (new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f) * 24, random.NextSingle() * 6, areas[i % areas.Length]);
            Assert.Equal(Area.Regular(centre, radius, corners: 8).Overlaps(area), area.Reaches(centre, radius));
        }
    }

    [Fact]
    public void An_index_finds_exactly_the_areas_whose_bounds_a_search_touches()
    {
        var random = new Random(1);
        // The empty area gets number 500, which the expected numbers leave out, so no search may
        // return it.
        var areas = Enumerable.Range(0, 500).Select(_ => Area.Box(Spot(), new(random.Next(1, 9), random.Next(1, 9)), random.Next(90))).Append(Area.Empty).ToArray();
        var index = new AreaIndex<int>();
        Assert.Empty(new AreaIndex<int>().Near(areas[0]));
        for (int i = 0; i < areas.Length; i++) index.Add(areas[i], i);
        for (int search = 0; search < 50; search++)
        {
            var (min, max) = (Spot(), new Vector2(random.Next(20)));
            max += min;
            // Equality is included, so bounds that merely touch count as found, even by a search
            // box of size 0.
            var expected = Enumerable.Range(0, 500).Where(i => areas[i].Min.X <= max.X && areas[i].Min.Y <= max.Y && areas[i].Max.X >= min.X && areas[i].Max.Y >= min.Y);
            Assert.Equal(expected, index.Near(min, max).Order());
            Assert.Equal(expected.Any(i => i % 100 == search), index.Exists(min, max, search, static (i, search) => i % 100 == search));
        }
        Assert.Empty(index.Near(Area.Empty));
        Assert.Throws<InvalidOperationException>(() => index.Add(areas[0], 0));

        Vector2 Spot() => new(random.Next(100), random.Next(100));
    }

    [Fact]
    public async Task Workers_may_be_the_first_to_search_an_index_together()
    {
        var box = Area.Box(Vector2.Zero, Vector2.One);
        // These are filled but not yet searched, so several threads may make the first search of
        // one at the same moment. Each search finds one box, and a worker must count 40,000.
        var indices = Enumerable.Range(0, 40_000).Select(_ => new AreaIndex<int>()).ToArray();
        foreach (var index in indices) index.Add(box, 0);
        // Whoever comes to a searched one catches up with the worker that is at the next.
        var workers = Enumerable.Range(0, 4).Select(_ => Task.Factory.StartNew(() => indices.Sum(index => index.Near(box).Count), TaskCreationOptions.LongRunning));
        Assert.All(await Task.WhenAll(workers), found => Assert.Equal(indices.Length, found));
    }
}
