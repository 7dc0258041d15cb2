using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;

namespace Halyard.Game.Global.Interface.Look;

/// <summary>Limits a control's pointer events to certain polygons, or to the area outside of them.</summary>
public sealed class Collider2DRaycastFilter : Component, IHitFilter
{
    /// <summary>The polygons, in fractions of the rectangle from its lower left corner.</summary>
    public required IReadOnlyList<Vector2[]> RaycastZones { get; init; }

    public ColliderInteraction InteractionWithCollider { get; init; }

    public bool IsHit(Rectangle area, Vector2 point)
    {
        var share = point / Vector2.Max(area.Extent, Vector2.One);
        bool isInside = false;
        for (int i = 0; i < RaycastZones.Count && !isInside; i++) isInside = Holds(RaycastZones[i], share);
        return isInside == (InteractionWithCollider == ColliderInteraction.Inside);
    }

    /// <summary>A point-in-polygon test: a line from the point to the right leaves the polygon once more often than it enters.</summary>
    private static bool Holds(Vector2[] corners, Vector2 point)
    {
        bool isInside = false;
        for (int i = 0, before = corners.Length - 1; i < corners.Length; before = i++)
        {
            var (a, b) = (corners[i], corners[before]);
            if (a.Y > point.Y != b.Y > point.Y && point.X < (b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y) + a.X) isInside = !isInside;
        }
        return isInside;
    }
}
