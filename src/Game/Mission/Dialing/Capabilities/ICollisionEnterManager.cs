using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Dialing;

public interface ICollisionEnterManager : IDialableManager
{
    /// <summary>Called when an owned object begins to touch another one, whose id is -1 where it has none.</summary>
    void CollisionEnter(int ownerID, int otherID, in Contact collision);
}

internal sealed partial class DialerNullWrapper : ICollisionEnterManager
{
    public void CollisionEnter(int ownerID, int otherID, in Contact collision) { }
}
