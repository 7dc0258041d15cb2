using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;
using Halyard.Game.Mission.Weapon.Events;
using Halyard.Game.Mission.Weapon.Shots;

namespace Halyard.Game.Mission.Weapon;

/// <summary>The weapons that the hero carries. It decides when they fire; the control mode animates it.</summary>
public interface IPlayerWeaponManager : IBean, IEventController<PlayerWeaponEvent, PlayerWeaponEventParameters>
{
    /// <summary>Puts a weapon into the hero's hand. Below a mounted gun it waits until that is gone.</summary>
    /// <param name="weapon">Any weapon; it need not be carried.</param>
    /// <param name="slot">The fire channel.</param>
    /// <param name="cover">The weapon that is there stays below it, and comes back at <see cref="Unequip"/>.</param>
    void Equip(WeaponInfo weapon, ShotSlot slot, bool cover = false);

    /// <summary>Covers a channel with a gun of the hero's vehicle, which never runs out of rounds and can't be switched.</summary>
    /// <param name="gun">The vehicle's.</param>
    /// <param name="slot">The fire channel.</param>
    /// <param name="muzzles">Where shots leave.</param>
    /// <param name="isAimed">Shots go to what lies under the crosshair; else straight out of the muzzles.</param>
    void Mount(WeaponInfo gun, ShotSlot slot, IReadOnlyList<Transform> muzzles, bool isAimed);

    /// <summary>Ends <see cref="Mount"/>. The hero holds what his hand has by now.</summary>
    void Unmount(ShotSlot slot);

    /// <summary>Adds a weapon to those that can be switched to.</summary>
    void Add(WeaponInfo weapon);

    /// <summary>Takes the weapon out of the hand. What it covered comes back, else the first one that he carries.</summary>
    void Unequip(ShotSlot slot);

    void SwitchWeapon(ShotSlot slot, bool forward);

    /// <summary>The weapon that the trigger fires.</summary>
    WeaponInfo? GetEquippedWeapon(ShotSlot slot);

    /// <summary>Whether the trigger fires a gun.</summary>
    bool HoldsGun => GetEquippedWeapon(ShotSlot.Shoot)?.HasRange() == true;

    /// <summary>The weapon in the hero's hand, also while a mounted gun covers it.</summary>
    WeaponInfo? GetHeldWeapon(ShotSlot slot);

    IWeaponTypeControl? GetEquippedWeaponControl(ShotSlot slot);

    /// <summary>A new list of the carried weapons that fit the channel.</summary>
    List<WeaponInfo> GetWeapons(ShotSlot slot, Predicate<WeaponInfo> predicate);

    /// <summary>Whether he carries such a weapon that fits the channel.</summary>
    bool Carries(ShotSlot slot, Predicate<WeaponInfo> predicate);

    /// <summary>Whether a gun needs rounds and has none left, neither loaded nor in reserve.</summary>
    bool IsDry(WeaponInfo weapon);

    void RemoveWeapons(ShotSlot slot, Predicate<WeaponInfo> predicate);

    bool IsSwitchLock(ShotSlot slot);

    void SetLockSwitch(bool isLocked, ShotSlot slot);

    /// <summary>Tells the player that a locked channel has no weapon for him, or none but the one that he holds.</summary>
    /// <param name="wanted">The one that he would have taken, if there is any.</param>
    /// <param name="slot">The channel.</param>
    void Refuse(WeaponInfo? wanted, ShotSlot slot);

    /// <summary>Whether the ammo of what he holds is endless.</summary>
    bool IsInfinityAmmo(ShotSlot slot);

    /// <summary>Makes ammo endless. Clips still run empty, but reloading takes nothing from the inventory.</summary>
    void SetInfinityAmmo(bool value, ShotSlot slot);

    void SetAllInfinityAmmo(bool value);

    bool IsIgnoreInput(ShotSlot slot);

    /// <summary>Makes it ignore the trigger: presses are dropped, and one that is held is let go.</summary>
    void SetIgnoreInput(ShotSlot slot, bool value);

    bool IsSlotEquipped(ShotSlot slot);

    /// <summary>Whether the channel's key is down, whatever its weapon makes of it. Blows are struck by this.</summary>
    bool IsTriggerHeld(ShotSlot slot);

    /// <summary>Whether the channel's weapon is up and wants to fire.</summary>
    bool IsSlotShooting(ShotSlot slot);

    bool IsShooting();

    /// <summary>Whether a trigger was pulled, and the weapon is still on its way up.</summary>
    bool IsAiming();

    /// <summary>Sets what bends the shots. None lets them go as they are aimed.</summary>
    void SetModifier(IWeaponModifier? modifier);

    /// <summary>The control of the weapon that is in the hand.</summary>
    IWeaponTypeControl? GetLastUsedControl();

    /// <summary>Whether he shoots, or did so some seconds ago.</summary>
    bool IsOnGuard { get; }

    /// <summary>Sets the seconds that it takes to raise the weapon.</summary>
    /// <param name="delay">At the first shot.</param>
    /// <param name="delayOnAlert">While the hero is on his guard; no longer than the first if not said.</param>
    void SetDelayAimTime(float delay, float delayOnAlert = float.PositiveInfinity);

    /// <summary>Whether his arm is so heavy that it takes a second and more to come up, as a robot's does.</summary>
    bool HasHeavyArm { get; }

    /// <summary>The seconds that it takes to raise the weapon now.</summary>
    float GetRaiseTime();

    /// <summary>The seconds until the weapon is up; 0 while it is.</summary>
    float GetRemainingAimTime();
}
