using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Activity.Balloons;

/// <summary>Manages all balloons with a load, and the rope by which the hero tows one of them.</summary>
public interface IAerostatManager : IHitReceiverManager, IExplodableManager, IRopeDraggableManager, IPlayerTeleportEventReceiver
{
    /// <summary>
    /// Gives an object its balloon. One that has a balloon keeps it, and the tow with it: so an owner that takes such an object over from
    /// another becomes the one who is asked to move it.
    /// </summary>
    Balloon RegisterAerostat(int attachedToId, IAerostatMover mover);

    /// <summary>The balloon bursts, and its rope with it.</summary>
    void RemoveBalloon(Balloon? balloon);

    /// <summary>Has the object's owner let go of its balloon, if there is one.</summary>
    void ForceBlow(int attachedObjectId);
}
