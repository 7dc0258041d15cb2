using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A weapon in use, with the numbers that hold for its owner.</summary>
public interface IWeapon
{
    WeaponType WeaponType { get; }
    float Damage { get; }
    float EquilibriumDamage { get; }
    DamageType DmgType { get; }

    /// <summary>Put away while its owner runs.</summary>
    bool IsHideDuringRunning { get; }

    /// <summary>What is seen in the hand.</summary>
    Template? GameplayModel { get; }

    bool HasRange();
}
