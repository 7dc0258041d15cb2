using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Map;

namespace Halyard.Game.Mission.Hud;

/// <summary>The land that a radar shows: squares on a grid, wherever the ground rises out of the water.</summary>
internal sealed class RadarLand
{
    /// <summary>Width of a square in metres, and how many of them lie on either side of the middle one.</summary>
    private const float Cell = 9;
    private const int Reach = 15, Across = 2 * Reach + 1;

    /// <summary>Height in metres from which ground stops a hull.</summary>
    private const float LeastHeight = 0.1f;

    private readonly bool[,] isLand = new bool[Across, Across];
    private (int Column, int Row)? middle;

    /// <summary>Paints it round the origin, with north up.</summary>
    /// <param name="scale">Units of the paper for each metre.</param>
    public void Paint(IPaper paper, LocationMap map, Vector2 centre, float scale)
    {
        var (column, row) = ((int)MathF.Floor(centre.X / Cell), (int)MathF.Floor(centre.Y / Cell));
        if (middle != (column, row)) Sound(map, column, row);
        for (int y = 0; y < Across; y++)
        {
            float top = -((row + y - Reach + 1) * Cell - centre.Y) * scale;
            for (int x = 0, end; x < Across; x = end + 1)
            {
                for (end = x; end < Across && isLand[end, y]; end++) { }
                if (end == x) continue;
                float left = ((column + x - Reach) * Cell - centre.X) * scale;
                paper.Plate(new(left, top), new Vector2(end - x, 1) * (Cell * scale), Palette.Teal.Faded(0.45f), cut: 1);
            }
        }
    }

    private void Sound(LocationMap map, int column, int row)
    {
        middle = (column, row);
        for (int x = 0; x < Across; x++)
            for (int y = 0; y < Across; y++)
                isLand[x, y] = map.HeightAt(new Vector2(column + x - Reach + 0.5f, row + y - Reach + 0.5f) * Cell) > LeastHeight;
    }
}
