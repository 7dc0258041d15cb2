/*
 * Takes damage off the hit points and calls OnPDODestroy once when they run out or the first hit
 * suffices. Derived props override that method to delay or replace the hiding, and ResetPDO makes
 * the prop destructible again.
 */
using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Mission.Things.Props;

/// <summary>A prop with hit points.</summary>
public class HittablePseudoDynamicObject(HittablePDOInfo info, Matrix4x4 place) : PseudoDynamicObject(info, place)
{
    private bool isDestroyed;

    public float CurrentHP { get; private set; } = info.MaxHP;

    /// <summary>Id of whoever hit it last.</summary>
    public int LastHitID { get; private set; } = RuntimeIDUtils.UndefinedID;

    public override void Hit(in HitParams hitParams)
    {
        base.Hit(hitParams);
        foreach (var (damageType, effect, sound) in info.HitEffects)
        {
            // Only the first entry for the damage type plays, turned against the blow.
            if (damageType != hitParams.DamageType) continue;
            Links.Play(effect, sound, hitParams.HitPos, -hitParams.HitDir);
            break;
        }
        (CurrentHP, LastHitID) = (CurrentHP - hitParams.Damage, hitParams.OtherId);
        // Of 100 points, blows of 60 and 40 leave 0, which destroys it.
        if (isDestroyed || (CurrentHP > 0 && !info.DestroyByImpact)) return;
        // Set before the call, so that a hit arriving during it cannot destroy the prop twice.
        isDestroyed = true;
        Play(info.DestroyEffect);
        OnPDODestroy();
    }

    private protected virtual void OnPDODestroy()
    {
        ShowCopy(false);
        TogglePDO(false);
    }

    private protected override void ResetPDO()
    {
        (CurrentHP, isDestroyed) = (info.MaxHP, false);
        base.ResetPDO();
    }
}
