namespace Halyard.Game.Content;

/// <summary>A weapon that hits from afar, as the body that holds it needs to know it.</summary>
public interface IRangeWeapon : IBallistics
{
    int CartridgeClipSize { get; }

    /// <summary>Fires without being raised to the eye.</summary>
    bool SkipAim => false;

    /// <summary>A reload clip in place of that of its <see cref="WeaponHold"/>.</summary>
    string? ReloadAnimation => null;

    /// <summary>Seconds until it is raised, where that is slower than usual.</summary>
    float ThrowUpDelay => 0;

    /// <summary>Thrown as a whole.</summary>
    bool IsConsumableWeapon => false;

    /// <summary>None leaves those of its <see cref="WeaponHold"/>.</summary>
    WeaponIKSettings? WeaponIKSettings => null;
}
