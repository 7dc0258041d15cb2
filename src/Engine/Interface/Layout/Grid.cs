/*
 * Places children in equal cells, left to right, then downwards. Measure reports the wanted size
 * and Arrange settles each child; both get their columns from ColumnsIn, so their rows agree only
 * for the same width.
 */
using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Lays its children out in cells of one size, row by row.</summary>
public sealed class Grid : Component, IArranger, IContent
{
    public required Vector2 Cell { get; init; }
    public Vector2 Spacing { get; init; }
    public Edges Padding { get; init; }

    /// <summary>Number of columns; 0 takes as many as fit.</summary>
    public int Columns { get; init; }

    public Vector2 Measure(float room)
    {
        int columns = ColumnsIn(room);
        // Rounds up: 7 children in 3 columns give (7 + 2) / 3 = 3 rows.
        int rows = (Count() + columns - 1) / columns;
        return new(columns * (Cell.X + Spacing.X) - Spacing.X + Padding.Across, Math.Max(0, rows * (Cell.Y + Spacing.Y) - Spacing.Y) + Padding.Down);
    }

    public void Arrange(Rectangle own)
    {
        int columns = ColumnsIn(own.Width);
        int index = 0;
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
        {
            // A skipped child doesn't advance index, so it leaves no empty cell.
            if (Layouts.Member(children[i]) is not { } child) continue;
            float left = Padding.Left + index % columns * (Cell.X + Spacing.X);
            float top = Padding.Top + index / columns * (Cell.Y + Spacing.Y);
            child.Settle(Cell, new(left + Cell.X * child.Pivot.X, own.Height - top - Cell.Y * (1 - child.Pivot.Y)), own);
            index++;
        }
    }

    /// <summary>
    /// The last column needs no spacing, so one is added to the room: 320 with cells of 100 and
    /// spacing 10 gives 330.01 / 110, so 3 columns.
    /// </summary>
    private int ColumnsIn(float room)
        => Columns > 0 ? Columns : Math.Max(1, (int)((room - Padding.Across + Spacing.X + 0.01f) / (Cell.X + Spacing.X)));

    private int Count()
    {
        int count = 0;
        var children = Object.Children;
        for (int i = 0; i < children.Count; i++)
            if (Layouts.Member(children[i]) != null) count++;
        return count;
    }
}
