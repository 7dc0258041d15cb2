using System.Numerics;

namespace Halyard.Game.Global.Effects;

/// <summary>Parameters of an effect at a world position.</summary>
public class SimplePointVFXParameters(string type = VisualEffectType.None) : VFXParameters(type, 1)
{
    public Vector3 Position { get; private set; }

    public void Set(Vector3 position) => Position = position;
}
