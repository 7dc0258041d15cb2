/*
 * Keeps the look of burning, frozen and heated people in step with their status effects.
 * UpdateStatusEffect picks the case by the type of the effect, and RemoveStatusEffect undoes it,
 * for ice and heat by setting the amount to 0. The handles of flames and frost and the amounts
 * live on the person's container, not in this module. Strong heat also kills, through a hit put
 * straight into his queue.
 */
using Halyard.Engine.Animation;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.DontDie;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Mission.NPC.Modules;

/// <summary>Shows fire, ice and heat on people. Other effects work through the hits that they deal, or are queried.</summary>
public sealed class SmartNpcStatusEffectReceiverManager : SmartNpcModule, IStatusEffectReceiverManager
{
    private const float HeatParamValueToDie = 0.9f;

    [Inject] private IDontDieManager dontDieManager = null!;
    [Inject] private IVFXManager vfxManager = null!;

    public void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        if (Find(stuff.TargetID) is not { } npc) return;
        switch (stuff)
        {
            // On his spine, it follows him down and up again.
            case BurningStatusEffectStuff fire: vfxManager.Begin(npc.Flames, fire.Effect, npc.Presenter.GetBoneTransform(HumanBone.Spine)); break;
            case FreezeStatusEffectStuff ice: SetFrozen(npc, ice.FreezeAmount); break;
            case HeatStatusEffectStuff heat: SetHeat(npc, heat.HeatAmount, heat.OwnerID); break;
        }
    }

    public bool RemoveStatusEffect(StatusEffectStuff stuff)
    {
        // Nothing is left to undo on somebody unknown, so this counts as removed.
        if (Find(stuff.TargetID) is not { } npc) return true;
        switch (stuff)
        {
            case BurningStatusEffectStuff: vfxManager.End(npc.Flames); break;
            case FreezeStatusEffectStuff: SetFrozen(npc, 0); break;
            // An amount of 0 lies below the deadly threshold, so cooling down never queues a hit.
            case HeatStatusEffectStuff: SetHeat(npc, 0, stuff.OwnerID); break;
        }

        return true;
    }

    /// <summary>
    /// The kind of effect plays no part: somebody unknown ignores them all, and so do teammates
    /// while their god mode is on.
    /// </summary>
    public bool IsIgnoreStatusEffect(int id, string effectType)
        => Find(id) is not { } npc || (npc.Status.IsTeammate() && dontDieManager.IsMateGodMode());

    protected override void RemoveEntityHandler(NPCContainer entity)
    {
        // Once he has left the table, RemoveStatusEffect can no longer find him, so both effects
        // must end here.
        vfxManager.End(entity.Flames);
        vfxManager.End(entity.Frost);
    }

    /// <summary>
    /// Any amount above 0 shows frost; 0 both thaws him and ends it.
    /// </summary>
    private void SetFrozen(NPCContainer npc, float amount)
    {
        npc.Status.FreezeAmount = amount;
        npc.Presenter.SetFrozen(npc.Status.FreezeAmount);
        if (amount > 0) vfxManager.Begin(npc.Frost, VisualEffectType.NPCFreeze, npc.Presenter.GetBoneTransform(HumanBone.Spine));
        else vfxManager.End(npc.Frost);
    }

    private static void SetHeat(NPCContainer npc, float amount, int ownerId)
    {
        npc.Status.HeatAmount = amount;
        npc.Presenter.SetHeat(amount);
        // At 70 health, a heat of 0.9 queues a hit of 70, while 0.89 only shows. The dead are left
        // out, as heat may still be updated on a body.
        if (amount < HeatParamValueToDie || npc.Status.IsDead) return;
        // Past his resistances, which would leave him standing.
        npc.HitsOrders.Enqueue(new()
        {
            OwnerId = npc.Id, OtherId = ownerId, Damage = npc.Status.CurrentHP, DamageType = DamageType.Heat, HitPos = npc.GetInstancePosition(),
        });
    }
}
