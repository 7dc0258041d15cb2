using System.Numerics;

namespace Halyard.Game.Mission.Dialing;

public interface IEvadeCarCollision : IDialableManager
{
    /// <param name="id">Who leaps aside.</param>
    /// <param name="dangerDirection">Which way it comes.</param>
    /// <param name="forceJump">Whether he leaps even if he does not see it come.</param>
    /// <param name="isHeros">Whether the hero drives it, or has flung it there. Nobody minds him for what others do.</param>
    void JumpAside(int id, Vector3 dangerDirection, bool forceJump, bool isHeros);
}

internal sealed partial class DialerNullWrapper : IEvadeCarCollision
{
    public void JumpAside(int id, Vector3 dangerDirection, bool forceJump, bool isHeros) { }
}
