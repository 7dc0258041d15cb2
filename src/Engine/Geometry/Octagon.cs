using System.Numerics;
using NetTopologySuite.Geometries;

namespace Halyard.Engine.Geometry;

/// <summary>A regular octagon with a corner to the east: the quick way to a rough disc.</summary>
internal readonly struct Octagon(Vector2 centre, float radius)
{
    /// <summary>Cosine and sine of half the angle between two corners.</summary>
    private const double Cosine = 0.92387953251128674, Sine = 0.38268343236508977;

    private readonly double x = centre.X, z = centre.Y, reach = radius * Cosine;

    /// <summary>Whether an outline meets the octagon.</summary>
    /// <param name="outline">A closed one.</param>
    /// <param name="isAround">
    /// Turned over by each edge to the east of the centre. If no outline of an area meets the octagon, it ends as whether that lies inside.
    /// </param>
    public bool Meets(CoordinateSequence outline, ref bool isAround)
    {
        for (int i = 1; i < outline.Count; i++)
            if (Meets(outline.GetX(i - 1), outline.GetY(i - 1), outline.GetX(i), outline.GetY(i), ref isAround)) return true;
        return false;
    }

    /// <inheritdoc cref="Meets(CoordinateSequence, ref bool)"/>
    public bool Meets(double fromX, double fromZ, double toX, double toZ, ref bool isAround)
    {
        (fromX, fromZ, toX, toZ) = (fromX - x, fromZ - z, toX - x, toZ - z);
        if (fromZ > 0 != toZ > 0 && fromX + (toX - fromX) * fromZ / (fromZ - toZ) > 0) isAround = !isAround;
        // An octagon is what four strips share, one for each pair of sides, and the edge is cut off at each of them.
        var (start, end) = (0d, 1d);
        return Cut(Cosine * fromX + Sine * fromZ, Cosine * toX + Sine * toZ, ref start, ref end)
            && Cut(Sine * fromX + Cosine * fromZ, Sine * toX + Cosine * toZ, ref start, ref end)
            && Cut(Cosine * fromX - Sine * fromZ, Cosine * toX - Sine * toZ, ref start, ref end)
            && Cut(Sine * fromX - Cosine * fromZ, Sine * toX - Cosine * toZ, ref start, ref end);
    }

    /// <summary>Cuts off what lies outside a strip, given how far the ends of the edge are from its middle. False if nothing is left.</summary>
    private bool Cut(double from, double to, ref double start, ref double end)
    {
        double way = to - from;
        if (way == 0) return Math.Abs(from) <= reach;
        double one = (-reach - from) / way, other = (reach - from) / way;
        start = Math.Max(start, Math.Min(one, other));
        end = Math.Min(end, Math.Max(one, other));
        return start <= end;
    }
}
