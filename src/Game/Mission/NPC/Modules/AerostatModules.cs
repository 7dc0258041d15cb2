/*
 * Ties people to balloons and drops them when the balloon bursts. The attacher knocks the person
 * limp through its base class, ties the limb nearest to the given point and keeps the controller
 * on his container. The mover, which is handed to that controller, finds it there again by id.
 * NPCState.Aerostat links the two: the attacher sets it last, and a burst counts only while it
 * holds.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Mission.Balloons;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Modules;

public sealed class SmartNpcAerostatAttacherManager : KnockingNpcModule, IAerostatAttacherManager
{
    [Inject] private IAerostatManager aerostatManager = null!;
    [Inject] private SmartNpcAerostatMover mover = null!;

    public void AttachAerostat(int targetID, Vector3 worldAttachPoint)
    {
        // The state is tested first because CarryOff would turn somebody who already hangs back to
        // Ragdoll. One limb is not enough, since the others must follow the tied one.
        if (Find(targetID) is { CurrentState: NPCState.Aerostat } || CarryOff(targetID) is not { Ragdoll.Bodies.Length: > 1 } npc) return;
        Body[] limbs = [.. npc.Ragdoll.Bodies];
        // By its surface: the joint that is nearest to a chest is that of the neck.
        var (tied, anchor) = limbs.Select(limb => (limb, Point: limb.Object.Find<Collider>()?.ClosestPoint(worldAttachPoint) ?? limb.Transform.Position))
            .MinBy(limb => Vector3.DistanceSquared(limb.Point, worldAttachPoint));
        npc.SetNextState(NPCState.Aerostat);
        npc.AerostatController = AerostatController.Tie(aerostatManager, mover, targetID, tied, anchor);
        npc.AerostatController.SetAdditionalFollowObjects([.. limbs.Where(limb => limb != tied)]);
    }
}

public sealed class SmartNpcAerostatMover : SmartNpcModule, IAerostatMover
{
    [Inject] private IPlayerManager playerManager = null!;

    public AerostatController? FindAerostat(int id) => Find(id)?.AerostatController;

    public void BlowBalloon(int attachedObjectId)
    {
        // Somebody frozen breaks instead of falling, so the change to Ragdoll waits for TryShatter
        // to fail.
        if (Find(attachedObjectId) is { CurrentState: NPCState.Aerostat } npc && !npc.TryShatter(playerManager.GetPlayerID()))
            npc.SetNextState(NPCState.Ragdoll);
    }

    public float GetBalloonHeight() => AerostatHeights.NPCHeight;
}
