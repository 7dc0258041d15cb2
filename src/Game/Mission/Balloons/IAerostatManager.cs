using Halyard.Engine.Objects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Balloons;

/// <summary>Manages all balloons with a load, and the rope by which the hero tows one of them.</summary>
public interface IAerostatManager : IHitReceiverManager, IExplodableManager, IRopeDraggableManager, IPlayerTeleportEventReceiver
{
    /// <summary>
    /// Creates an object's balloon, or keeps the present one with its tow: an owner that takes such an object over from another so becomes
    /// responsible for moving it.
    /// </summary>
    Balloon RegisterAerostat(int attachedToId, IAerostatMover mover);

    /// <summary>Bursts a balloon, with its rope.</summary>
    void RemoveBalloon(Balloon? balloon);

    /// <summary>Finds all balloons in the air, also those that are bursting, and what hangs on them.</summary>
    IEnumerable<SceneObject> FindAloft();

    /// <summary>Makes the object's owner release its balloon, if there is one.</summary>
    void ForceBlow(int attachedObjectId);
}
