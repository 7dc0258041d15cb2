using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Facts;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Content;
using Halyard.Game.Global.Map;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.NPC.Arms;
using Halyard.Game.Mission.Things;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Harm;

/// <summary>Handles deaths: loot is dropped, the body falls or bursts, and a fact is sent.</summary>
[Singleton]
internal sealed class NPCDeaths : Component, IBean
{
    private const float LootMinSpreadForce = 3, LootMaxSpreadForce = 4, LootYOffset = 1;

    /// <summary>Seconds after which the money of somebody who was struck down springs out, or it would hide the last blow.</summary>
    private const double LootDelay = 0.5;

    [Inject] private NPCStates states = null!;
    [Inject] private NPCTargetSelection targets = null!;
    [Inject] private NPCHitEffects effects = null!;
    [Inject] private FiringPlaces firingPlaces = null!;
    [Inject] private IDatabaseManager databaseManager = null!;
    [Inject] private IPickupManager pickupManager = null!;
    [Inject] private IStatusEffectManager statusEffectManager = null!;
    [Inject] private IExplosionManager explosionManager = null!;
    [Inject] private IFactManager factManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    private readonly Queue<(double At, NPCContainer Npc, Vector3 Place)> loot = [];

    /// <summary>Handles a death. His last hit has the culprit and the cause. Listeners may release him at once.</summary>
    public void NPCDie(NPCContainer npc)
    {
        var (status, info, position) = (npc.Status, npc.Info, npc.Presenter.GetSourcePosition());
        var cause = status.LastHit.DamageType;
        (npc.Controller.CurrentMapIcon, status.IsDead, status.NPCDieTime) = (MapIconType.None, true, Clock.Now);
        // It would hang where his head was, and for long in the slow moment of the last blow.
        targetMarkManager.RemoveTarget(npc.Id);
        if (!info.LootInfo.IsNone && !status.PaysNothing)
        {
            if (cause is DamageType.Blunt or DamageType.Slice or DamageType.Kick) loot.Enqueue((Clock.Now + LootDelay, npc, position));
            else DropLoot(info, position);
        }
        npc.KeepDown();
        states.ChangeNPCState(npc, NPCState.Ragdoll);
        states.StopUnconscious(npc);
        targets.Forget(npc.Id);
        firingPlaces.NoteFall(npc.Id);
        effects.Say(npc, info.VocalizeDeath);

        var puff = cause == DamageType.Heat && statusEffectManager.IsThisStatusActive(npc.Id, StatusEffectType.Heat) ? ExplosionType.HumanPuff
            : info.NpcPrototype == NPCPrototype.Fly ? ExplosionType.FlyNPCPuff : ExplosionType.None;
        if (info.GetSpecialRagdoll(cause) is { } special) effects.Dissolve(npc, special);
        if (puff != ExplosionType.None) explosionManager.InitExplosion(RuntimeIDUtils.UndefinedID, puff, position);
        factManager.SendEvent(new DeadNPCContainer(npc.Id, status.LastHit.DamagerId, info.GetName(), info.Fraction));
    }

    protected override void OnStep()
    {
        while (loot.TryPeek(out var next) && next.At <= Clock.Now)
        {
            var (_, npc, place) = loot.Dequeue();
            if (npc is { CurrentState: NPCState.Ragdoll, Status.IsDead: true }) place = npc.Presenter.GetSourcePosition();
            DropLoot(npc.Info, place);
        }
    }

    private void DropLoot(NPCInfo info, Vector3 place)
        => pickupManager.DropLoot(databaseManager.GetInfo(info.LootInfo), place, LootYOffset, LootMinSpreadForce, LootMaxSpreadForce);
}
