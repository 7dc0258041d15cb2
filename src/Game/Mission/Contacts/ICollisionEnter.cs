using Halyard.Engine.Physics;

namespace Halyard.Game.Mission.Contacts;

/// <summary>Receives the contacts of colliders on other objects.</summary>
public interface ICollisionEnter
{
    void CollisionEnter(in Contact collision);
}
