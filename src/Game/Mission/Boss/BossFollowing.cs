using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Things;

namespace Halyard.Game.Mission.Boss;

/// <summary>Takes away with a boss what he has brought into the fight: people whom he has called, strikes that have yet to fall, and hazard zones.</summary>
[Singleton]
internal sealed class BossFollowing : Component, IBean
{
    [Inject] private INPCManager npcManager = null!;
    [Inject] private IUniversalDialer universalDialer = null!;
    [Inject] private IVoidZoneManager voidZoneManager = null!;

    /// <param name="boss">Whose following it is.</param>
    /// <param name="falls">Whether his people fall where they stand, since the player sees them, or are gone at once.</param>
    public void End(BossContainer boss, bool falls)
    {
        var controller = boss.Controller;
        int[] people = [.. controller.Called];
        controller.Called.Clear();
        foreach (int id in people)
        {
            voidZoneManager.RemoveZonesOf(id);
            if (!falls) npcManager.ForcedRemoveObjectByID(id);
            else if (npcManager.IsNPCAlive(id)) universalDialer.Dial<IHitReceiverManager>(id).Hit(HitParams.Deadly(id));
        }
        foreach (var mark in controller.Marks)
            if (mark.IsAlive) mark.Destroy();
        controller.Marks.Clear();
        voidZoneManager.RemoveZonesOf(boss.Id);
    }
}
