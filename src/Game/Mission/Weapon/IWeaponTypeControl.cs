using Halyard.Engine.Objects;
using Halyard.Game.Content;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Converts the input of one fire channel into attacks with one weapon.</summary>
public interface IWeaponTypeControl
{
    WeaponType GetWeaponType();

    /// <param name="slot">The fire channel.</param>
    /// <param name="muzzles">Where shots leave; none for the weapon in the hero's hand.</param>
    /// <param name="isAimed">Shots go to what lies under the crosshair; else straight out of the muzzles.</param>
    void Equip(ShotSlot slot, IReadOnlyList<Transform>? muzzles, bool isAimed);

    void Unequip();

    /// <summary>Switches it on, or off while another control covers it.</summary>
    void SetActive(bool value);

    IWeaponAmmo GetAmmo();

    ResultingWeapon GetResultingWeapon();

    /// <summary>Whether something of it still flies, so that it has to be stepped after it was put away.</summary>
    bool IsHaveActivity();

    /// <summary>The weapon's definition.</summary>
    WeaponInfo GetRangeWeaponConfig();

    void InputChanged(bool state);

    /// <summary>Lets go of the trigger without what a release brings about: no grenade is thrown, and a waiting tap is forgotten.</summary>
    void Release();

    /// <summary>How ready it is, for the HUD, from 0 to 1.</summary>
    float Cooldown();

    /// <summary>Whether the trigger is pulled and the weapon is up.</summary>
    bool IsNeedShot();

    float TimeSinceLastShot();

    void SetModifier(IWeaponModifier? modifier);

    void StopAttack();

    void FixedUpdateProcess();

    void UpdateProcess();

    /// <summary>Whether the weapon shall be seen in the hand.</summary>
    bool IsShow();

    /// <summary>Whether the trigger was pulled, and the weapon is still on its way up.</summary>
    bool IsAiming();
}
