/*
 * Adds a radius to a point's parameters; SizedExplosionRendererController shows 0 or less at a
 * scale of 1.
 */
using System.Numerics;

namespace Halyard.Game.Global.Effects.Kinds;

public sealed class SizedExplosionParameters(string type = VisualEffectType.None) : SimplePointVFXParameters(type)
{
    /// <summary>Metres.</summary>
    public float Radius { get; private set; }

    public void Set(Vector3 position, float radius)
    {
        Set(position);
        Radius = radius;
    }
}
