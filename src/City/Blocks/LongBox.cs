using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Blocks;

/// <summary>The smallest oriented rectangle around an area, with its longer side first.</summary>
internal readonly record struct LongBox(Vector2 Corner, Vector2 Along, Vector2 Across, float Length, float Width)
{
    public Vector2 Centre => Corner + Along * (Length / 2) + Across * (Width / 2);

    /// <summary>Heading of the longer side, in degrees to the right of north.</summary>
    public float Turn => MathF.Atan2(Along.X, Along.Y) * 180 / MathF.PI;

    public static LongBox? Around(Area area)
    {
        var corners = area.SmallestBox();
        if (corners.Length < 4) return null;
        Vector2 along = corners[1] - corners[0], across = corners[2] - corners[1];
        var corner = corners[0];
        if (along.Length() < across.Length()) (along, across, corner) = (across, -along, corners[1]);
        float length = along.Length(), width = across.Length();
        return width < 0.01f ? null : new(corner, along / length, across / width, length, width);
    }

    public Vector2 At(float along, float across) => Corner + Along * along + Across * across;

    /// <summary>A slice between two distances along the longer side, a little wider than the rectangle.</summary>
    public Area Slice(float from, float to) => Area.Of([At(from, -5), At(to, -5), At(to, Width + 5), At(from, Width + 5)]);

    /// <summary>A centred rectangle that fills a fraction of this one, within limits of length and depth.</summary>
    public Area Inner(float share, float mostLong, float mostDeep = float.MaxValue)
    {
        var along = Along * Math.Min(Length * share, mostLong) / 2;
        var across = Across * Math.Min(Width * share, mostDeep) / 2;
        return Area.Of([Centre - along - across, Centre + along - across, Centre + along + across, Centre - along + across]);
    }
}
