using System.Numerics;

namespace Halyard.Game.Global.Effects;

/// <summary>Parameters of an effect with a world position and a direction, like sparks off a wall.</summary>
public class SimpleDirectedVFXParameters(string type = VisualEffectType.None) : VFXParameters(type)
{
    public Vector3 Position { get; private set; }
    public Vector3 Direction { get; private set; }

    public void Set(Vector3 position, Vector3 direction) => (Position, Direction) = (position, direction);
}
