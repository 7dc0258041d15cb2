/*
 * Supplies the update record of an effect that needs nothing beyond the two ids and its name.
 */
namespace Halyard.Game.Mission.Weapon.StatusEffects;

public sealed class TelekineticStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    public override string StatusEffectType => StatusEffects.StatusEffectType.Telekinetic;
}
