using System.Numerics;

namespace Halyard.Engine.Interface;

/// <summary>Limits pointer events to a part of a rectangle.</summary>
public interface IHitFilter
{
    /// <param name="area">The rectangle that is asked for.</param>
    /// <param name="point">Counted from its lower left corner.</param>
    bool IsHit(Rectangle area, Vector2 point);
}
