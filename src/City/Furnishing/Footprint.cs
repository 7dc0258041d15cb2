using System.Numerics;
using Halyard.City.Blocks;
using Halyard.City.Plan;
using Halyard.Engine.Geometry;

namespace Halyard.City.Furnishing;

/// <summary>An oriented rectangle on the map. Half is measured to the right and ahead.</summary>
internal readonly record struct Footprint(Vector2 Centre, Vector2 Ahead, Vector2 Half)
{
    public Vector2 Right => Lines.Right(Ahead);

    /// <summary>Half extents of its axis-aligned bounding box.</summary>
    public Vector2 Extent => new(ReachAlong(Vector2.UnitX), ReachAlong(Vector2.UnitY));

    public static Footprint Of(Thing thing, ThingKind kind)
        => new(thing.At, thing.Ahead, new Vector2(kind.Width * thing.Stretch, kind.Depth) * thing.Size / 2);

    /// <summary>A rectangle around a line with a margin on all sides.</summary>
    public static Footprint Along(Vector2 from, Vector2 to, float margin)
    {
        float length = Vector2.Distance(from, to);
        return new((from + to) / 2, length > 0 ? (to - from) / length : Vector2.UnitY, new(margin, length / 2 + margin));
    }

    public Footprint Grow(float margin) => this with { Half = Half + new Vector2(margin) };

    public Vector2 Corner(int right, int ahead) => Centre + Right * Half.X * right + Ahead * Half.Y * ahead;

    public bool Overlaps(in Footprint other)
        => !IsParted(other, Ahead) && !IsParted(other, Right) && !IsParted(other, other.Ahead) && !IsParted(other, other.Right);

    private bool IsParted(in Footprint other, Vector2 axis) => MathF.Abs(Vector2.Dot(other.Centre - Centre, axis)) > ReachAlong(axis) + other.ReachAlong(axis);

    private float ReachAlong(Vector2 axis) => MathF.Abs(Vector2.Dot(Right, axis)) * Half.X + MathF.Abs(Vector2.Dot(Ahead, axis)) * Half.Y;
}
