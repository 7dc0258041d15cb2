namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>What a running status effect tells its target. One record serves the effect for its whole life.</summary>
public abstract class StatusEffectStuff(int targetID, int ownerID)
{
    public int TargetID { get; } = targetID;

    /// <summary>Who caused the effect.</summary>
    public int OwnerID { get; } = ownerID;

    public abstract string StatusEffectType { get; }
}
