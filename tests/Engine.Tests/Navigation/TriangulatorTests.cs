/*
 * Cuts random boxes out of square land and checks the resulting triangles by their total area. The
 * expected area comes from Without and Union, and Size adds up what the mesh covers, so a gap or
 * an overlap shows as a difference. LeastAngles measures how even the triangles are, compared with
 * the plain ones from Triangulate. The seeds are fixed, so each run sees the same streets.
 */
using System.Numerics;
using Halyard.Engine.Geometry;
using Halyard.Engine.Navigation;

namespace Halyard.Engine.Tests.Navigation;

public sealed class TriangulatorTests
{
    /// <summary>Streets full of things that stand apart, touch, overlap and enclose yards, some of them across the edge of the land.</summary>
    [Fact]
    public void Triangles_fill_just_the_ground_between_things_and_are_far_more_even_than_plain_ones()
    {
        var random = new Random(1);
        for (int street = 0; street < 40; street++)
        {
            var land = Area.Box(new(random.Next(4000), random.Next(4000)), new(100), random.Next(90));
            Area[] things = [.. Enumerable.Range(0, 150).Select(_ => Area.Box(
                land.Centre + new Vector2(random.Next(-50, 50), random.Next(-50, 50)), new(random.Next(1, 9), random.Next(1, 20)), random.Next(4) * 30))];
            var free = land.Without(Area.Union(things));
            Assert.Equal(free.Size, Size(Triangulator.OfThread.Cut(land, things)), 0.1f);
            var (mesh, plain) = (Triangulator.OfThread.Cut(free), free.Triangulate());
            Assert.Equal(free.Size, Size(mesh), 0.1f);
            // Equal point counts show that the better angles come from joining points differently,
            // not from adding more.
            Assert.Equal(plain.Points.Length, mesh.Points.Length);
            Assert.InRange(LeastAngles(mesh), LeastAngles(plain) * 1.35, double.PositiveInfinity);
        }
    }

    /// <summary>Fences and hedges that were nudged by a hair, and are known at both places.</summary>
    [Fact]
    public void Outlines_side_by_side_do_not_push_each_other_away()
    {
        var random = new Random(1);
        for (int street = 0; street < 300; street++)
        {
            var land = Area.Box(new(1050, 2050), new(100));
            var things = new List<Area>();
            for (int i = 0; i < 8; i++)
            {
                Vector2 at = land.Centre + new Vector2(random.Next(-30, 30), random.Next(-30, 30)), size = new(random.Next(10, 90), 1);
                float turn = random.NextSingle() * 360;
                things.Add(Area.Box(at, size, turn));
                // The copy is shifted by at most 0.002 along each axis, sometimes by nothing, so
                // the two outlines nearly or wholly coincide.
                things.Add(Area.Box(at + new Vector2(random.Next(-2, 3), random.Next(-2, 3)) / 1000, size, turn));
            }
            Assert.Equal(land.Without(Area.Union(things)).Size, Size(Triangulator.OfThread.Cut(land, [.. things])), 2f);
        }
    }

    private static float Size(AreaMesh mesh)
    {
        double sum = 0;
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            Vector2 a = mesh.Points[mesh.Triangles[i]], b = mesh.Points[mesh.Triangles[i + 1]], c = mesh.Points[mesh.Triangles[i + 2]];
            // The area keeps its sign, so a triangle wound the other way lowers the sum instead of
            // passing as a good one.
            sum += Lines.Cross(b - a, c - a) / 2;
        }
        return (float)sum;
    }

    /// <summary>Sum of the smallest angle of each triangle.</summary>
    private static double LeastAngles(AreaMesh mesh)
    {
        double sum = 0;
        for (int i = 0; i < mesh.Triangles.Length; i += 3)
        {
            Vector2 a = mesh.Points[mesh.Triangles[i]], b = mesh.Points[mesh.Triangles[i + 1]], c = mesh.Points[mesh.Triangles[i + 2]];
            // An equilateral triangle adds π/3, about 1.05, which is the most one can; a sliver
            // adds almost nothing.
            sum += Math.Min(Angle(a, b, c), Math.Min(Angle(b, c, a), Angle(c, a, b)));
        }
        return sum;

        // Rounding can lift the dot product of two unit vectors slightly above 1, where Acos
        // returns NaN and would spoil the whole sum; the clamp prevents that.
        static double Angle(Vector2 at, Vector2 one, Vector2 other)
            => Math.Acos(Math.Clamp(Vector2.Dot(Vector2.Normalize(one - at), Vector2.Normalize(other - at)), -1, 1));
    }
}
