/*
 * Turns harm from outside into hits on the person with the given id. Each module looks him up in
 * its own table and does nothing for an unknown id. Ordinary and melee hits are handed on as they
 * come, while void zones and explosions build their own. An explosion also makes him limp and then
 * throws his limbs.
 */
using System.Numerics;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.NPC.Modules;

public sealed class SmartNpcHitReceiverManager : SmartNpcModule, IHitReceiverManager
{
    public void Hit(HitParams hitParams) => Find(hitParams.OwnerId)?.Hit(hitParams);

    /// <summary>
    /// Only life counts here, not place or direction; an unknown id fails the pattern and gives
    /// false.
    /// </summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => Find(targetID) is { Status.IsDead: false };
}

public sealed class SmartNpcMeleeHitReceiverManager : SmartNpcModule, IMeleeHitReceiverManager
{
    public void HitMelee(HitParams hitParams) => Find(hitParams.OwnerId)?.HitMelee(hitParams);
}

public sealed class SmartNpcVoidZoneReactable : SmartNpcModule, IVoidZoneReactable
{
    public void HitByVoidZone(int targetID, int zoneOwnerID, float damage, DamageType damageType, Vector3 closestPoint) => Find(targetID)?.Hit(new()
    {
        OwnerId = targetID, OtherId = zoneOwnerID, Damage = damage, DamageType = damageType, HitPos = closestPoint, HitDir = Vector3.UnitY,
    });
}

public sealed class SmartNpcExplodableManager : SmartNpcModule, IExplodableManager
{
    [Inject] private IPlayerManager playerManager = null!;

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        // Somebody frozen who breaks gets neither the hit nor the push.
        if (Find(id) is not { } npc || npc.TryShatter(playerManager.GetPlayerID(), optionalConditions)) return;
        npc.SetNextState(NPCState.Ragdoll);
        npc.KeepDown();
        var hit = new HitParams
        {
            OwnerId = id, OtherId = initiatorID, Damage = damage, DamageType = damageType, HitPos = npc.GetInstancePosition(),
            HitDir = explosionDirection,
        };
        hit.ChangeOptionalCondition(optionalConditions, true);
        npc.Hit(hit);
        // The hit above counts even if there are no limbs to push.
        if (npc.Ragdoll is not { } ragdoll) return;
        // A force is shared by mass; equal shares would send the forearms off at ten times the speed of the trunk.
        bool isByMass = applyForceMode is ForceMode.Force or ForceMode.Impulse;
        // An impulse of 400 on a body of 80 kg gives a limb of 8 kg a share of 40, so it gains 5
        // m/s, as does each other limb. Modes that disregard mass split evenly: with ten limbs, a
        // tenth each.
        float mass = ragdoll.Mass;
        foreach (var limb in ragdoll.Bodies)
            limb.Push(explosionDirection * (force * (isByMass ? limb.Mass / mass : 1f / ragdoll.Bodies.Length)), applyForceMode);
    }
}
