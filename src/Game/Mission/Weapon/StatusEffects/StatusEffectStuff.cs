namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>The update record of a running status effect. One instance serves the effect for its whole life.</summary>
public abstract class StatusEffectStuff(int targetID, int ownerID)
{
    public int TargetID { get; } = targetID;

    /// <summary>Id of whoever caused the effect.</summary>
    public int OwnerID { get; } = ownerID;

    public abstract string StatusEffectType { get; }
}
