namespace Halyard.Game.Mission.Weapon.StatusEffects;

public sealed class HeatStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    public override string StatusEffectType => StatusEffects.StatusEffectType.Heat;

    /// <summary>How hot it is, from 0 to 1; each kind of target gives way at a threshold of its own.</summary>
    public float HeatAmount { get; set; }
}
