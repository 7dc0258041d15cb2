using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Contacts;

/// <summary>Hears of the contacts of colliders that lie on other objects than its own.</summary>
public interface ICollisionEnter
{
    void CollisionEnter(in Contact collision);
}
