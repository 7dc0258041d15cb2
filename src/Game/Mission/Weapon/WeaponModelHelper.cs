using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Weapon;

/// <summary>Sits on every weapon that can be held.</summary>
public sealed class WeaponModelHelper : Component
{
    public required Transform WeaponMuzzle { get; init; }

    /// <summary>Where empty cases leave.</summary>
    public Transform? SleevesThrowPoint { get; init; }
}
