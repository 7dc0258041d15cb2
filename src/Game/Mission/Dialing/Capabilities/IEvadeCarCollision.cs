using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IEvadeCarCollision : IDialableManager
{
    void JumpAside(int id, Vector3 dangerDirection, bool forceJump);
}

internal sealed partial class DialerNullWrapper : IEvadeCarCollision
{
    public void JumpAside(int id, Vector3 dangerDirection, bool forceJump) { }
}
