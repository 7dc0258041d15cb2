namespace Halyard.Game.Mission.Weapon.StatusEffects;

public sealed class DanceStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    public override string StatusEffectType => StatusEffects.StatusEffectType.Dance;

    /// <summary>The upward push that makes a vehicle hop at each beat.</summary>
    public float ForceForVehicle { get; init; }
}
