using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A weapon that hits from afar.</summary>
public interface IRangeWeapon : IWeapon
{
    /// <summary>Fires without being raised to the eye.</summary>
    bool SkipAim { get; }

    /// <summary>A clip of its own, if it has one.</summary>
    string? ReloadAnimation { get; }

    /// <summary>Reloads a second.</summary>
    float ReloadSpeed { get; }

    /// <summary>Seconds until it is raised.</summary>
    float ThrowUpDelay { get; }

    /// <summary>Thrown as a whole.</summary>
    bool IsConsumableWeapon { get; }

    WeaponIKSettings WeaponIKSettings { get; }
}
