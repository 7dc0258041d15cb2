namespace Halyard.Game.Mission.Weapon.StatusEffects;

public sealed class FreezeStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    public override string StatusEffectType => StatusEffects.StatusEffectType.Freeze;

    /// <summary>How frozen it is, from 0 to 1, which is solid ice.</summary>
    public float FreezeAmount { get; set; }
}
