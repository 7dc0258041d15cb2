using System.Numerics;
using Halyard.Game.Common.Shapes;

namespace Halyard.Game.Mission.Location.Water;

/// <summary>A box full of water, which may be turned and tilted.</summary>
public sealed class WaterBounds : SpatialBounds
{
    /// <param name="worldPosition">Of any point.</param>
    /// <param name="waterHeight">Of the surface straight above the point; 0 outside the water.</param>
    public bool GetWaterInteraction(Vector3 worldPosition, out float waterHeight)
    {
        bool isInside = ContainsWorldPoint(worldPosition);
        waterHeight = isInside ? worldPosition.Y + WayOut(worldPosition, Vector3.UnitY) : 0;
        return isInside;
    }

    /// <summary>Minus the metres to where a way leaves the water; 0 outside it.</summary>
    public float GetDistanceToSurface(Vector3 worldPosition, Vector3 direction)
        => ContainsWorldPoint(worldPosition) ? -WayOut(worldPosition, direction) : 0;

    private float WayOut(Vector3 inside, Vector3 direction)
    {
        var start = Transform.ToLocal(inside);
        var way = Transform.ToLocal(inside + direction) - start;
        var box = Value;
        float shortest = float.PositiveInfinity;
        for (int axis = 0; axis < 3; axis++)
        {
            if (way[axis] == 0) continue;
            float face = way[axis] > 0 ? box.Max[axis] : box.Min[axis];
            shortest = MathF.Min(shortest, (face - start[axis]) / way[axis]);
        }
        return shortest;
    }
}
