using Halyard.Game.Content;

namespace Halyard.Game.Mission.NPC.Arms;

/// <summary>State of a shooter's weapon, with its ammunition and timers. Times are game time; -1 is never.</summary>
public sealed class NPCWeaponConfig
{
    /// <summary>Number of clips that never runs out.</summary>
    private const int Clips = 100_000;

    /// <summary>Creates the state of a weapon that is loaded and ready.</summary>
    public NPCWeaponConfig(IWeapon weapon)
    {
        Weapon = weapon;
        if (weapon is not IRangeWeapon gun) return;
        (CartridgeAmmo, ExistingAmmo) = (gun.CartridgeClipSize, gun.CartridgeClipSize * Clips);
        (ShootSpeed, ReloadSpeed) = (gun.FireRate, gun.ReloadSpeed);
    }

    public IWeapon Weapon { get; }

    /// <summary>Rounds in reserve.</summary>
    public int ExistingAmmo { get; set; }

    /// <summary>Rounds in the clip.</summary>
    public int CartridgeAmmo { get; set; }

    public double LastShootTime { get; set; } = double.NegativeInfinity;

    /// <summary>Whether the shooter shows the reload already.</summary>
    public bool RechargeInProgress { get; set; }

    public double RechargeStartTime { get; set; } = -1;
    public float ShootSpeed { get; } = 1;
    public float ReloadSpeed { get; } = 1;
    public bool ChangeWeaponInProgress { get; set; }
    public double ChangeWeaponStartTime { get; set; } = -1;
}
