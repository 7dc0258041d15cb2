using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Lays its children out in a column or a row. Each gets the stack's full breadth unless it fits its content.</summary>
public sealed class Stack : Component, IArranger, IContent
{
    public bool IsRow { get; init; }
    public float Spacing { get; init; }
    public Edges Padding { get; init; }

    /// <summary>Alignment of children narrower than the stack: 0 is left or top, 1 the other side.</summary>
    public float Align { get; init; }

    /// <summary>Alignment of the children as a whole when there is room left: 0 is the beginning, 1 the end.</summary>
    public float Gather { get; init; }

    public Vector2 Measure(float room)
    {
        var wanted = MeasureWithin(room);
        // A column that fits its content ends up narrower than the room, where its texts may need more lines.
        return !IsRow && wanted.X < room && Object.Find<Rectangle>() is { FitsWidth: true } ? wanted with { Y = MeasureWithin(wanted.X).Y } : wanted;
    }

    public void Arrange(Rectangle own)
    {
        var inner = own.Extent - new Vector2(Padding.Across, Padding.Down);
        var (used, growers, count) = (0f, 0f, 0);
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (Layouts.Member(children[i]) is not { } child) continue;
            used += Length(child, inner);
            growers += child.Grow;
            count++;
        }
        float spare = (IsRow ? inner.X : inner.Y) - used - Math.Max(0, count - 1) * Spacing;
        float at = growers > 0 ? 0 : Math.Max(0, spare) * Gather;
        for (int i = 0; i < children.Count; i++)
        {
            if (Layouts.Member(children[i]) is not { } child) continue;
            float length = Length(child, inner);
            if (growers > 0) length = Math.Max(0, length + spare * child.Grow / growers);
            float room = IsRow ? inner.Y : inner.X;
            bool fits = IsRow ? child.FitsHeight : child.FitsWidth;
            float breadth = fits ? Math.Min(room, Breadth(child, inner)) : room;
            float across = (room - breadth) * Align;
            var extent = IsRow ? new Vector2(length, breadth) : new(breadth, length);
            // Counted from the upper left corner, where the first child stands.
            var corner = IsRow ? new Vector2(Padding.Left + at, Padding.Top + across) : new(Padding.Left + across, Padding.Top + at);
            child.Settle(extent, new(corner.X + extent.X * child.Pivot.X, own.Height - corner.Y - extent.Y * (1 - child.Pivot.Y)), own);
            at += length + Spacing;
        }
    }

    private Vector2 MeasureWithin(float room)
    {
        float inner = room - Padding.Across;
        var (length, breadth) = (0f, 0f);
        int count = 0;
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            if (Layouts.Member(children[i]) is not { } child) continue;
            var wanted = Wanted(child, inner);
            length += IsRow ? wanted.X : wanted.Y;
            breadth = Math.Max(breadth, IsRow ? wanted.Y : wanted.X);
            count++;
        }
        length += Math.Max(0, count - 1) * Spacing;
        return IsRow ? new(length + Padding.Across, breadth + Padding.Down) : new(breadth + Padding.Across, length + Padding.Down);
    }

    private float Length(Rectangle child, Vector2 inner) => IsRow ? Wanted(child, inner.X).X : Wanted(child, inner.X).Y;

    private float Breadth(Rectangle child, Vector2 inner) => IsRow ? Wanted(child, inner.X).Y : Wanted(child, inner.X).X;

    /// <summary>Preferred size of a child. In a column every child is as wide as the column.</summary>
    private Vector2 Wanted(Rectangle child, float room) => child.Wanted(IsRow && !child.FitsWidth ? child.Size.X : room);
}
