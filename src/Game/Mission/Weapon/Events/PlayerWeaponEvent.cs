using System.Numerics;
using Halyard.Game.Common.Events;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon.Events;

public abstract class PlayerWeaponEvent : BaseEvent;

public abstract class ChangeWeaponEvent : PlayerWeaponEvent;

public abstract class ChangeAmmoCountEvent : PlayerWeaponEvent;

public abstract class StartReloadEvent : PlayerWeaponEvent;

public abstract class EndReloadEvent : PlayerWeaponEvent;

public abstract class PlayerAttackEvent : PlayerWeaponEvent;

/// <summary>The player wants a weapon that he may not use now, for example because a quest has lent him another one.</summary>
public abstract class WeaponRefusedEvent : PlayerWeaponEvent;

public readonly record struct PlayerWeaponEventParameters
{
    public ShotSlot Slot { get; init; }
    public IPlayerWeapon? Weapon { get; init; }
    public IWeaponAmmo? Ammo { get; init; }

    /// <summary>Whether the weapon was taken, and not put away.</summary>
    public bool Equip { get; init; }

    public Vector3 HitPosition { get; init; }
    public int RecoilForce { get; init; }
}
