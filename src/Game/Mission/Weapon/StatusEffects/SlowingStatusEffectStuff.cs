namespace Halyard.Game.Mission.Weapon.StatusEffects;

public sealed class SlowingStatusEffectStuff(int targetID, int ownerID) : StatusEffectStuff(targetID, ownerID)
{
    public override string StatusEffectType => "Slow";

    /// <summary>Share of the speed that is lost.</summary>
    public float SlowingAmount { get; set; }

    public float DurationTime { get; set; }
}
