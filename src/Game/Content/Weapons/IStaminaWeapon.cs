/*
 * Adds a StaminaActionType to hitscan and projectile weapons alike; the two classes have different
 * bases, so the interface is what lets code treat them as one.
 */
namespace Halyard.Game.Content;

/// <summary>A weapon that costs stamina instead of rounds.</summary>
public interface IStaminaWeapon
{
    StaminaActionType StaminaActionType { get; }
}

public sealed class StaminaRangeWeaponInfo : RangeWeaponInfo, IStaminaWeapon
{
    public StaminaActionType StaminaActionType { get; init; }
}

public sealed class StaminaProjectileWeaponInfo : ProjectileWeaponInfo, IStaminaWeapon
{
    public StaminaActionType StaminaActionType { get; init; }
}
