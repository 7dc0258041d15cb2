using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Things;

public abstract class PickupEvent : BaseEvent;

/// <summary>Raised before anything is granted.</summary>
public abstract class PickupCollectedEvent : PickupEvent;

public readonly record struct PickupEventParameters(int Id, PickupInfo Info);

/// <summary>
/// Owns all pickups of a mission. Creating one returns its id. With "join", a pickup of the same kind within ten metres takes the amount instead;
/// with "destroyIfOutVisibleRange" it is removed, and not only hidden, once the hero is far away.
/// </summary>
public interface IPickupManager : IBean, ICheckID, IEventController<PickupEvent, PickupEventParameters>
{
    /// <summary>Puts down a pickup that is gone once it is collected.</summary>
    int CreatePickupNonConsumable(string pickupName, int amount, Vector3 position, Quaternion rotation, bool destroyIfOutVisibleRange, bool join);

    /// <summary>Puts down a pickup that comes back so many seconds after each collection.</summary>
    int CreatePickupConsumable(string pickupName, int amount, Vector3 position, Quaternion rotation, float respawnTime,
        bool destroyIfOutVisibleRange);

    /// <summary>
    /// Throws a pickup, which can be collected where it lands. It falls through the object of the ignored collider. A find, such as what was in a chest,
    /// is large in flight, and named in the middle of the screen.
    /// </summary>
    int CreatePickupFlyOut(string pickupName, int amount, Vector3 position, bool destroyIfOutVisibleRange, Vector3 velocity,
        Collider? ignoredCollider, bool join, bool isFind = false);

    /// <summary>Throws a pickup that then flies to the hero.</summary>
    int CreateFollowingPickup(string pickupName, int amount, Vector3 position, bool destroyIfOutVisibleRange, Vector3 beginVelocity, float speed,
        bool isFind = false);

    /// <summary>Takes a pickup away. An unknown id does nothing.</summary>
    void RemovePickup(int id);

    /// <summary>Whether the hero can use it: a box of rounds only if he owns a gun for them.</summary>
    bool IsOfUse(string pickupName);

    /// <summary>Rolls a loot table, and throws what comes out around a place.</summary>
    void DropLoot(LootInfo lootInfo, Vector3 initialPosition, float lootYOffset, float lootMinSpreadForce, float lootMaxSpreadForce);
}
