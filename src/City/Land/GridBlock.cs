using System.Numerics;
using Halyard.Engine.Geometry;

namespace Halyard.City.Land;

/// <summary>Squares of a grid, counted from its south-western corner. Whoever cuts an area along the grid halves them, so that no operation is large twice.</summary>
internal readonly record struct GridBlock(int West, int South, int East, int North)
{
    private int Width => East - West;
    private int Height => North - South;

    public int Squares => Width * Height;

    public GridBlock[] Halves
        => Width >= Height
            ? [this with { East = West + Width / 2 }, this with { West = West + Width / 2 }]
            : [this with { North = South + Height / 2 }, this with { South = South + Height / 2 }];

    public Area AreaFrom(Vector2 corner, float square)
        => Area.Box(corner + new Vector2(West + East, South + North) * square / 2, new Vector2(Width, Height) * square);
}
