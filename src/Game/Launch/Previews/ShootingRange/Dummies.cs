/*
 * Spawns target figures and answers for them when the game hits, blasts, freezes, heats or grabs
 * something. Put gives each dummy a fresh id and files it in the dictionary under that id, and the
 * other calls find their dummy through it. Damage is only written to the dummy's list of hits,
 * from which the dummy works out its health. Most lookups use the indexer, which throws for an
 * unknown id, so callers must pass an id for which IsContainsParentId is true.
 */
using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Physics;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;
using Halyard.Game.Global.Effects;
using Halyard.Game.Mission.Dialing;
using Halyard.Game.Mission.Scripting;
using Halyard.Game.Mission.Weapon.StatusEffects;

namespace Halyard.Game.Launch.Previews.ShootingRange;

/// <summary>Owns the dummies of the shooting range. "cheat spawn Dummy" adds one, and "aim head" finds the last one's head.</summary>
public sealed class Dummies : Component, ISpawnKind, IScriptTargets, IHitReceiverManager, IMeleeHitReceiverManager, IExplodableManager,
    IStatusEffectReceiverManager, ITelekinesisReactable
{
    private readonly Dictionary<int, Dummy> dummies = [];
    /// <summary>
    /// One instance serves all hits, so it has to be set anew right before each emission.
    /// </summary>
    private readonly SimpleDirectedVFXParameters splinters = new(VisualEffectType.HitSparks);

    [Inject] private IRuntimeGeneratorID generatorID = null!;
    [Inject] private IVFXManager vfxManager = null!;
    private Dummy? last;

    /// <summary>Puts a dummy up. It faces whoever stands where the rotation looks from.</summary>
    public Dummy Put(Vector3 place, Quaternion rotation)
    {
        // The half turn makes the dummy look back against the given rotation, towards whoever
        // placed it.
        last = Dummy.Template.Instantiate(World, place, rotation * Rotations.Yaw(180)).Get<Dummy>();
        last.Model.Init();
        // The id on the target component and the dictionary's key must be the same, as a hit
        // brings back only the id.
        dummies.Add(last.Object.Add(new ShootingRangeTarget { ID = generatorID.GetUniqueID() }).ID, last);
        return last;
    }

    public ISpawned? TrySpawn(string key, Vector3 place, Quaternion rotation) => key == nameof(Dummy) ? Put(place, rotation) : null;

    /// <summary>
    /// Knows only the name "head", and gives null for it until a dummy has been put up.
    /// </summary>
    public Vector3? Find(string name) => name == "head" ? last?.Zones.HeadPosition : null;

    public void Hit(HitParams hitParams)
    {
        dummies[hitParams.OwnerId].Hits.Add((Clock.Now, hitParams.Damage, hitParams.DamageType));
        // The hit is already recorded here; other damage types just raise no sparks. The sparks
        // fly back against the direction of the shot.
        if (hitParams.DamageType is not (DamageType.Bullet or DamageType.Energy)) return;
        splinters.Set(hitParams.HitPos, -hitParams.HitDir);
        vfxManager.EmitEffect(splinters);
    }

    public void HitMelee(HitParams hitParams) => Hit(hitParams);

    /// <summary>
    /// A dummy counts as alive even when its hits add up to more than its full health.
    /// </summary>
    public bool IsHitTargetLivelyAndNotDead(int targetID, Vector3 hitPos, Vector3 hitDir) => true;

    public void Explode(int id, int initiatorID, Vector3 closestPoint, Vector3 explosionDirection, float damage, DamageType damageType, float force,
        ForceMode applyForceMode, HitCondition optionalConditions)
    {
        dummies[id].Hits.Add((Clock.Now, damage, damageType));
        dummies[id].Body.Push(explosionDirection * force, applyForceMode);
    }

    public bool IsIgnoreStatusEffect(int id, string effectType) => false;

    public void UpdateStatusEffect(StatusEffectStuff stuff)
    {
        var dummy = dummies[stuff.TargetID];
        dummy.State = stuff.StatusEffectType;
        switch (stuff)
        {
            case FreezeStatusEffectStuff ice: dummy.Model.SetFreezeAmount(dummy.FreezeAmount = ice.FreezeAmount); break;
            case HeatStatusEffectStuff heat: dummy.Model.SetHeatAmount(heat.HeatAmount); break;
            // Updates can repeat while an effect lasts. The symptom starts only while it has no
            // parent, so that a further update does not play it a second time.
            case VisibleStatusEffectStuff seen when dummy.Symptom.Parent == null:
                dummy.Symptom.Set(seen.Effect, dummy.Transform, Vector3.UnitY);
                vfxManager.PlayEffect(dummy.Symptom);
                break;
        }
    }

    public bool RemoveStatusEffect(StatusEffectStuff stuff)
    {
        var dummy = dummies[stuff.TargetID];
        dummy.State = StatusEffectType.None;
        switch (stuff)
        {
            case FreezeStatusEffectStuff: dummy.Model.SetFreezeAmount(dummy.FreezeAmount = 0); break;
            case HeatStatusEffectStuff: dummy.Model.SetHeatAmount(0); break;
            case VisibleStatusEffectStuff:
                // Stopped before the parameters are cleared, since they tell which effect is
                // meant. Clearing takes the parent away and so lets a later effect start.
                vfxManager.StopEffect(dummy.Symptom);
                dummy.Symptom.Set(VisualEffectType.None, null);
                break;
        }
        return true;
    }

    public Transform GetTransformForGrab(int id) => dummies[id].Zones.GetBody().Transform;

    public bool Grab(int id, Vector3 velocity)
    {
        Push(id, velocity);
        return true;
    }

    /// <summary>
    /// Replaces the velocity and does not add to it, so repeated calls build up no speed. Grab
    /// works through this too.
    /// </summary>
    public void Push(int id, Vector3 velocity) => dummies[id].Body.Velocity = velocity;

    public void GrabEnd(int id) { }

    public bool IsContainsParentId(int id) => dummies.ContainsKey(id);

    public void GetIDsInSphereNonAlloc(Vector3 center, float radius, List<int> withIDs)
    {
        // The caller's list is emptied first and then filled. Distance is measured to the dummy's
        // own position, not to its body zones, and the radius itself still counts.
        withIDs.Clear();
        withIDs.AddRange(dummies.Keys.Where(id => Vector3.Distance(GetInstancePosition(id), center) <= radius));
    }

    public Vector3 GetInstancePosition(int id) => dummies[id].Transform.Position;
}
