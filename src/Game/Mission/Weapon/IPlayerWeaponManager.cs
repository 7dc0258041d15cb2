using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Mission.Weapon.Events;

namespace Halyard.Game.Mission.Weapon;

/// <summary>The weapons that the hero carries. It decides when they fire; the control mode shows it.</summary>
public interface IPlayerWeaponManager : IBean, IEventController<PlayerWeaponEvent, PlayerWeaponEventParameters>
{
    bool IsSlotEquipped(ShotSlot slot);

    IPlayerWeapon? GetEquippedWeapon(ShotSlot slot);

    IWeaponTypeControl? GetEquippedWeaponControl(ShotSlot slot);

    /// <summary>The player wants to shoot with it.</summary>
    bool IsSlotShooting(ShotSlot slot);

    bool IsShooting();

    IWeaponTypeControl? GetLastUsedControl();

    /// <summary>Seconds that it takes to raise the weapon.</summary>
    void SetDelayAimTime(float delay);
}
