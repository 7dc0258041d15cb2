using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IJumperReactableManager : IDialableManager
{
    /// <summary>Called when a jump pad throws the object.</summary>
    void ApplyJumperForce(int id, Vector3 force);
}

internal sealed partial class DialerNullWrapper : IJumperReactableManager
{
    public void ApplyJumperForce(int id, Vector3 force) { }
}
