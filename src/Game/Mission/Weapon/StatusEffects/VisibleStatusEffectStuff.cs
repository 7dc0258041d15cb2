using System.Numerics;
using Halyard.Engine.Animation;

namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>The update record of an effect that is shown on the target's body.</summary>
public abstract class VisibleStatusEffectStuff(int targetID, int ownerID, string effect) : StatusEffectStuff(targetID, ownerID)
{
    /// <summary>Name of the particle effect.</summary>
    public string Effect { get; } = effect;

    /// <summary>Bone on which the effect sits; null for a place on the body as a whole.</summary>
    public HumanBone? EffectBone { get; set; }

    public Vector3 EffectWorldPosition { get; set; }
    public float DurationTime { get; set; }
}

public sealed class BurningStatusEffectStuff(int targetID, int ownerID, string effect) : VisibleStatusEffectStuff(targetID, ownerID, effect)
{
    public override string StatusEffectType => "Flame";
}

public sealed class PoisonedStatusEffectStuff(int targetID, int ownerID, string effect) : VisibleStatusEffectStuff(targetID, ownerID, effect)
{
    public override string StatusEffectType => "Poison";
}
