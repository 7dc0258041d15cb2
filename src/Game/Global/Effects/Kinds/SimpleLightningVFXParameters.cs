using System.Numerics;

namespace Halyard.Game.Global.Effects.Kinds;

/// <summary>Both ends of a lightning bolt, which follows them while it is visible.</summary>
public sealed class SimpleLightningVFXParameters(string type = VisualEffectType.None) : VFXParameters(type)
{
    public Vector3 Start { get; private set; }
    public Vector3 End { get; private set; }

    public void Set(Vector3 start, Vector3 end) => (Start, End) = (start, end);
}
