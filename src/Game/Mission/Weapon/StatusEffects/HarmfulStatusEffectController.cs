/*
 * Deals damage over time to one target, as fire or acid. The constructor fills the update record
 * and a template hit once; each Tick copies the template with the current place, sends it to the
 * target's hit manager and then delivers the record. Ticks and ChangeEffectPosition share the bone
 * and position, so a move counts from the next hit on.
 */
using System.Numerics;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;
using Halyard.Game.Mission.Common;
using Halyard.Game.Mission.Dialing;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>An effect that damages its target at each tick, at the position where it is shown.</summary>
internal abstract class HarmfulStatusEffectController : TickingStatusEffectController
{
    private readonly VisibleStatusEffectStuff stuff;
    private readonly HitParams hit;
    private BodyBone? effectBone;

    protected HarmfulStatusEffectController(HarmfulStatusEffectInfo info, StatusEffectParameters parameters, VisibleStatusEffectStuff stuff,
        DamageType damageType, HitCondition condition) : base(info, parameters)
    {
        (this.stuff, effectBone) = (stuff, parameters.EffectRoot);
        (stuff.DurationTime, stuff.EffectWorldPosition, stuff.EffectBone) = (info.DurationTime, parameters.EffectWorldPosition, effectBone?.BoneType);
        // OwnerId is whoever suffers the hit and OtherId whoever caused the effect, so the target
        // goes first here.
        hit = new() { OwnerId = parameters.TargetID, OtherId = parameters.OwnerID, Damage = info.DamagePerTic, DamageType = damageType };
        hit.ChangeOptionalCondition(condition, true);
    }

    protected override StatusEffectStuff Stuff => stuff;

    public override BodyBone? GetEffectBone() => effectBone;

    public override Vector3 GetEffectPosition() => stuff.EffectWorldPosition;

    public override void ChangeEffectPosition(BodyBone bone, Vector3 position)
        => (effectBone, stuff.EffectBone, stuff.EffectWorldPosition) = (bone, bone.BoneType, position);

    protected override void Tick()
    {
        // Taken before the hit, so that only a change during it stops the delivery; an effect that
        // was already complete is still delivered.
        bool wasComplete = IsComplete;
        // With a bone, the stored position is an offset in world axes: (0, 0.2, 0) on a bone at
        // (5, 1, 3) hits at (5, 1.2, 3). Without one it is the world point itself.
        var place = stuff.EffectWorldPosition + (effectBone?.Transform.Position ?? Vector3.Zero);
        UniversalDialer.Dial<IHitReceiverManager>(TargetID).Hit(hit with { HitPos = place });
        // A hit that kills ends the effect at once; showing it again would leave flames that nobody puts out.
        if (IsComplete == wasComplete) Deliver();
    }
}

internal sealed class BurningStatusEffectController(BurningStatusEffectInfo info, StatusEffectParameters parameters)
    : HarmfulStatusEffectController(info, parameters,
        new BurningStatusEffectStuff(parameters.TargetID, parameters.OwnerID, info.GetEffectBySize(parameters.EffectSize)), DamageType.Fire,
        HitCondition.BurnStatusEffect);

internal sealed class PoisonedStatusEffectController(PoisonedStatusEffectInfo info, StatusEffectParameters parameters)
    : HarmfulStatusEffectController(info, parameters,
        new PoisonedStatusEffectStuff(parameters.TargetID, parameters.OwnerID, info.GetEffectBySize(parameters.EffectSize)), DamageType.Acid,
        HitCondition.PoisonStatusEffect);
