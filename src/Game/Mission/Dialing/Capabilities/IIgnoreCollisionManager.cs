/*
 * Switches the ignoring of one collider on or off for an object by the same call; the null object
 * does neither.
 */
using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Dialing;

public interface IIgnoreCollisionManager : IDialableManager
{
    void SetIgnoreCollider(int id, Collider colliderToIgnore, bool ignore);
}

internal sealed partial class DialerNullWrapper : IIgnoreCollisionManager
{
    public void SetIgnoreCollider(int id, Collider colliderToIgnore, bool ignore) { }
}
