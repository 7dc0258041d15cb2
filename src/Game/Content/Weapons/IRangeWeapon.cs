namespace Halyard.Game.Content;

/// <summary>A ranged weapon, with what the body that holds it needs to know.</summary>
public interface IRangeWeapon : IBallistics
{
    int CartridgeClipSize { get; }

    /// <summary>Whether it fires without being raised to the eye.</summary>
    bool SkipAim => false;

    /// <summary>Reload clip that replaces that of its <see cref="WeaponHold"/>.</summary>
    string? ReloadAnimation => null;

    /// <summary>Delay in seconds before it is raised.</summary>
    float ThrowUpDelay => 0;

    /// <summary>Whether the weapon itself is thrown.</summary>
    bool IsConsumableWeapon => false;

    /// <summary>IK settings; null uses those of its <see cref="WeaponHold"/>.</summary>
    WeaponIKSettings? WeaponIKSettings => null;
}
