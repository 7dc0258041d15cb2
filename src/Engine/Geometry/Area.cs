using System.Numerics;
using NetTopologySuite.Algorithm;
using NetTopologySuite.Geometries;
using NetTopologySuite.Geometries.Prepared;
using NetTopologySuite.Geometries.Utilities;
using NetTopologySuite.Operation.Buffer;
using NetTopologySuite.Operation.Distance;
using NetTopologySuite.Operation.Union;
using NetTopologySuite.Simplify;
using NetTopologySuite.Triangulate.Polygon;

namespace Halyard.Engine.Geometry;

/// <summary>
/// An immutable polygon in the ground plane with Boolean operations: any number of parts, with or without holes. The y of its points is the world's
/// z. Threads can share it.
/// </summary>
public sealed class Area
{
    /// <summary>Tolerance for simplifying a sampled line, in metres. Closer points would only slow down later operations.</summary>
    private const double LineTolerance = 0.04;

    /// <summary>Side in metres from which a rectangle stays one when its corners are rounded.</summary>
    private const float LeastSide = 0.01f;

    /// <summary>Null for a rectangle, of which only the corners are kept.</summary>
    private readonly NetTopologySuite.Geometries.Geometry? shape;

    private readonly Quad quad;
    private IPreparedGeometry? prepared;
    private Envelope? bounds;

    private Area(NetTopologySuite.Geometries.Geometry shape) => this.shape = shape;

    private Area(Quad quad) => this.quad = quad;

    public static Area Empty { get; } = new(Plane.Factory.CreatePolygon());

    /// <summary>
    /// A rectangle makes its shape anew for each question: that is a dozen objects, and of the tens of thousands of rectangles in a city few are ever asked.
    /// </summary>
    internal NetTopologySuite.Geometries.Geometry Shape => shape ?? prepared?.Geometry ?? quad.ToPolygon();

    /// <summary>The shape with an index of its edges, made for the first question. Two threads that ask at once may each make one.</summary>
    private IPreparedGeometry Prepared => prepared ??= PreparedGeometryFactory.Prepare(Shape);

    public bool IsEmpty => shape is { IsEmpty: true };

    /// <summary>Area in square metres.</summary>
    public float Size => (float)Shape.Area;

    /// <summary>Length of all edges, including those of holes.</summary>
    public float EdgeLength => (float)Shape.Length;

    public Vector2 Centre => Vector(Shape.Centroid.Coordinate);

    /// <summary>A point that is guaranteed to lie inside.</summary>
    public Vector2 InnerPoint => Vector(Shape.InteriorPoint.Coordinate);

    public Vector2 Min => Bounds is var bounds ? new((float)bounds.MinX, (float)bounds.MinY) : default;
    public Vector2 Max => Bounds is var bounds ? new((float)bounds.MaxX, (float)bounds.MaxY) : default;

    /// <summary>The smallest box around the area, made for the first question: the library would make a copy for each.</summary>
    internal Envelope Bounds => bounds ??= shape?.EnvelopeInternal ?? quad.Bounds;

    /// <summary>The corners of the first part, counter-clockwise, without repeating the first one.</summary>
    public Vector2[] Outline
    {
        get
        {
            var part = Polygons(Shape).FirstOrDefault();
            return part == null ? [] : Ring(part.ExteriorRing, counterClockwise: true);
        }
    }

    /// <summary>The holes of the first part, clockwise.</summary>
    public Vector2[][] Holes
    {
        get
        {
            var part = Polygons(Shape).FirstOrDefault();
            return part == null ? [] : [.. part.InteriorRings.Select(hole => Ring(hole, counterClockwise: false))];
        }
    }

    /// <summary>The closed outline of every part and hole, with the area to the left of its direction.</summary>
    public IEnumerable<Vector2[]> Rings
    {
        get
        {
            foreach (var part in Polygons(Shape))
            {
                yield return Ring(part.ExteriorRing, counterClockwise: true);
                foreach (var hole in part.InteriorRings) yield return Ring(hole, counterClockwise: false);
            }
        }
    }

    /// <summary>Each part as an area of its own.</summary>
    public IEnumerable<Area> Parts => Polygons(Shape).Select(part => new Area(part));

    public static Area Of(IEnumerable<Vector2> outline)
    {
        var ring = outline.Select(Spot).ToList();
        if (ring.Count < 3) return Empty;
        if (!ring[0].Equals2D(ring[^1])) ring.Add(ring[0].Copy());
        if (ring.Count < 4) return Empty;
        var shape = Plane.Factory.CreatePolygon([.. ring]);
        return new(shape.IsValid ? shape : shape.Buffer(0));
    }

    public static Area Disc(Vector2 centre, float radius, int piecesOfQuarter = 8)
        => new(Plane.Factory.CreatePoint(Spot(centre)).Buffer(radius, piecesOfQuarter));

    /// <summary>A regular polygon inside a circle: the quick way to a rough disc, ready to be compared with many areas.</summary>
    public static Area Regular(Vector2 centre, float radius, int corners)
    {
        var ring = new Coordinate[corners + 1];
        for (int i = 0; i < corners; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / corners);
            ring[i] = new(centre.X + radius * cos, centre.Y + radius * sin);
        }
        ring[corners] = ring[0].Copy();
        var shape = Plane.Factory.CreatePolygon(ring);
        return new(shape) { prepared = PreparedGeometryFactory.Prepare(shape) };
    }

    /// <summary>A rectangle, rotated to the right by some degrees.</summary>
    public static Area Box(Vector2 centre, Vector2 size, float turn = 0)
    {
        var (sin, cos) = MathF.SinCos(-turn * MathF.PI / 180);
        var right = new Vector2(cos, sin) * size.X / 2;
        var ahead = new Vector2(-sin, cos) * size.Y / 2;
        var corners = new Quad(centre - right - ahead, centre + right - ahead, centre + right + ahead, centre - right + ahead);
        if (Math.Min(size.X, size.Y) < LeastSide) return Of([corners.A, corners.B, corners.C, corners.D]);
        // PERF: a rectangle is sound, and a city asks for tens of thousands.
        return new(corners);
    }

    public static Area Ellipse(Vector2 centre, Vector2 size, float turn = 0)
    {
        var transformation = AffineTransformation.ScaleInstance(size.X / 2, size.Y / 2)
            .Rotate(-turn * Math.PI / 180).Translate(centre.X, centre.Y);
        return new(transformation.Transform(Plane.Factory.CreatePoint(Spot(Vector2.Zero)).Buffer(1, 12)));
    }

    /// <summary>A strip along a polyline. Its ends are round or square, as its corners are.</summary>
    public static Area Strip(IEnumerable<Vector2> line, float halfWidth, Corners corners = Corners.Rounded)
    {
        var points = DouglasPeuckerLineSimplifier.Simplify([.. line.Select(Spot)], LineTolerance);
        return new(Plane.Factory.CreateLineString(points).Buffer(halfWidth, Style(corners)));
    }

    public static Area Union(params IEnumerable<Area> areas)
        => new(UnaryUnionOp.Union(areas.Where(area => !area.IsEmpty).Select(area => area.Shape)) ?? Plane.Factory.CreatePolygon());

    public Area Without(Area other) => IsEmpty || other.IsEmpty || !Overlaps(other) ? this : Whole(Shape.Difference(other.Shape));

    /// <summary>The intersection with another area.</summary>
    public Area Shared(Area other) => IsEmpty || other.IsEmpty ? Empty : Whole(Shape.Intersection(other.Shape));

    /// <summary>Offsets the outline by some metres; a negative value shrinks the area.</summary>
    public Area Grow(float by, Corners corners = Corners.Rounded)
        => new(shape == null && corners == Corners.Mitred && by > 0 ? quad.Grown(by) : Shape.Buffer(by, Style(corners)));

    /// <summary>Removes corners without moving the outline by more than the tolerance.</summary>
    public Area Simplify(float tolerance) => Whole(TopologyPreservingSimplifier.Simplify(Shape, tolerance));

    public bool Contains(Vector2 point)
    {
        if (!Bounds.Contains(Rounded(point.X), Rounded(point.Y))) return false;
        var spot = Spot(point);
        // PERF: the same as to ask whether a polygon contains a point, without a dozen objects around the point.
        return Prepared is PreparedPolygon polygon ? polygon.PointLocator.Locate(spot) == Location.Interior
            : Prepared.Contains(Plane.Factory.CreatePoint(spot));
    }

    public bool Contains(Area other) => Prepared.Contains(other.Shape);

    /// <summary>Whether the areas intersect or touch. The answer is the same both ways, so one that is prepared spares the other that work.</summary>
    public bool Overlaps(Area other) => prepared == null && other.prepared is { } ready ? ready.Intersects(Shape) : Prepared.Intersects(other.Shape);

    /// <summary>
    /// Whether the area reaches into a disc, or rather into the octagon inside it. PERF: it leaves nothing behind, for whoever asks a hundred thousand times.
    /// </summary>
    public bool Reaches(Vector2 centre, float radius)
    {
        var disc = new Octagon(centre, radius);
        if (shape == null) return quad.Reaches(disc);
        bool isAround = false;
        for (int i = 0; i < shape.NumGeometries; i++)
        {
            if (shape.GetGeometryN(i) is not Polygon { IsEmpty: false } part) continue;
            if (disc.Meets(part.ExteriorRing.CoordinateSequence, ref isAround)) return true;
            for (int hole = 0; hole < part.NumInteriorRings; hole++)
                if (disc.Meets(part.GetInteriorRingN(hole).CoordinateSequence, ref isAround)) return true;
        }
        return isAround;
    }

    public float DistanceToEdge(Vector2 point) => (float)Shape.Boundary.Distance(Plane.Factory.CreatePoint(Spot(point)));

    /// <summary>The nearest point of any outline.</summary>
    public Vector2 NearestOnEdge(Vector2 point)
        => Vector(DistanceOp.NearestPoints(Shape.Boundary, Plane.Factory.CreatePoint(Spot(point)))[0]);

    /// <summary>The corners of the smallest rectangle, at any angle, around the area; none where the area has no width.</summary>
    public Vector2[] SmallestBox()
    {
        if (IsEmpty) return [];
        var box = MinimumAreaRectangle.GetMinimumRectangle(Shape).Coordinates;
        return box.Length < 4 ? [] : [Vector(box[0]), Vector(box[1]), Vector(box[2]), Vector(box[3])];
    }

    public AreaMesh Triangulate()
    {
        var points = new List<Vector2>();
        var triangles = new List<int>();
        var known = new Dictionary<Vector2, int>();
        foreach (var part in Polygons(Shape))
        {
            // PERF: the library's own list of them, since a polygon for each would be a dozen objects.
            foreach (var piece in new PolygonTriangulator(part).GetTriangles())
                AddTriangle(Vector(piece.GetCoordinate(0)), Vector(piece.GetCoordinate(1)), Vector(piece.GetCoordinate(2)));
        }
        return new([.. points], [.. triangles]);

        void AddTriangle(Vector2 a, Vector2 b, Vector2 c)
        {
            float turn = (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
            if (turn == 0) return;
            triangles.Add(IndexOf(a));
            triangles.Add(IndexOf(turn > 0 ? b : c));
            triangles.Add(IndexOf(turn > 0 ? c : b));
        }

        int IndexOf(Vector2 point)
        {
            if (known.TryGetValue(point, out int index)) return index;
            points.Add(point);
            return known[point] = points.Count - 1;
        }
    }

    internal static Coordinate Spot(Vector2 point) => new(Rounded(point.X), Rounded(point.Y));

    internal static Vector2 Vector(Coordinate spot) => new((float)spot.X, (float)spot.Y);

    private static double Rounded(float metres) => Math.Round(metres, 3);

    private static BufferParameters Style(Corners corners) => corners == Corners.Rounded ? Plane.Rounded : Plane.Mitred;

    /// <summary>Drops stray lines and points that an operation may leave, since the next one would refuse them.</summary>
    private static Area Whole(NetTopologySuite.Geometries.Geometry shape)
    {
        if (shape is Polygon or MultiPolygon) return new(shape);
        return new(Plane.Factory.CreateMultiPolygon([.. Polygons(shape)]));
    }

    internal static IEnumerable<Polygon> Polygons(NetTopologySuite.Geometries.Geometry shape)
    {
        for (int i = 0; i < shape.NumGeometries; i++)
            if (shape.GetGeometryN(i) is Polygon { IsEmpty: false } part) yield return part;
    }

    private static Vector2[] Ring(LineString ring, bool counterClockwise)
    {
        var coordinates = ring.Coordinates;
        var points = new Vector2[coordinates.Length - 1];
        for (int i = 0; i < points.Length; i++) points[i] = Vector(coordinates[i]);
        if (Orientation.IsCCW(ring.CoordinateSequence) != counterClockwise) Array.Reverse(points);
        return points;
    }

    /// <summary>The corners of a rectangle in their order.</summary>
    private readonly record struct Quad(Vector2 A, Vector2 B, Vector2 C, Vector2 D)
    {
        public Polygon ToPolygon()
        {
            var first = Spot(A);
            return Plane.Factory.CreatePolygon([first, Spot(B), Spot(C), Spot(D), first.Copy()]);
        }

        public Envelope Bounds
        {
            get
            {
                var (min, max) = (Vector2.Min(Vector2.Min(A, B), Vector2.Min(C, D)), Vector2.Max(Vector2.Max(A, B), Vector2.Max(C, D)));
                return new(Rounded(min.X), Rounded(max.X), Rounded(min.Y), Rounded(max.Y));
            }
        }

        public bool Reaches(Octagon disc)
        {
            var (before, isAround) = (D, false);
            foreach (var corner in (ReadOnlySpan<Vector2>)[A, B, C, D])
            {
                if (disc.Meets(Rounded(before.X), Rounded(before.Y), Rounded(corner.X), Rounded(corner.Y), ref isAround)) return true;
                before = corner;
            }
            return isAround;
        }

        /// <summary>
        /// Offsets the outline with mitred corners. PERF: the library's own way, which serves any outline, takes twenty times the memory, and most of
        /// what is in a walker's way is a rectangle.
        /// </summary>
        public Polygon Grown(double by)
        {
            Coordinate a = Spot(A), b = Spot(B), c = Spot(C), d = Spot(D), first = Corner(d, a, b);
            return Plane.Factory.CreatePolygon([first, Corner(c, d, a), Corner(b, c, d), Corner(a, b, c), first.Copy()]);

            // Where the two edges meet once each has moved outward.
            Coordinate Corner(Coordinate before, Coordinate at, Coordinate after)
            {
                var (x, y) = Outward(before, at);
                var (nextX, nextY) = Outward(at, after);
                double share = by / (1 + x * nextX + y * nextY);
                var corner = new Coordinate(at.X + (x + nextX) * share, at.Y + (y + nextY) * share);
                Plane.Factory.PrecisionModel.MakePrecise(corner);
                return corner;
            }

            static (double X, double Y) Outward(Coordinate from, Coordinate to)
            {
                double length = from.Distance(to);
                return ((to.Y - from.Y) / length, (from.X - to.X) / length);
            }
        }
    }
}
