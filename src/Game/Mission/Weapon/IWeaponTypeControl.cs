namespace Halyard.Game.Mission.Weapon;

/// <summary>Uses one weapon in the way of its kind.</summary>
public interface IWeaponTypeControl
{
    IWeapon GetResultingWeapon();

    IWeaponAmmo GetAmmo();

    /// <summary>Whether the weapon shall be seen.</summary>
    bool IsShow();
}
