using Halyard.Game.Content;

namespace Halyard.Game.Mission.Ability;

public sealed class ElectroGloveAbilityParameters : BaseAbilityParameters
{
    /// <summary>Metres.</summary>
    public float MaxShootDistance { get; init; } = 10;

    public bool IsRightHandGlove { get; init; } = true;
}

public sealed class StoneSpikesAbilityParameters : BaseAbilityParameters
{
    /// <summary>Places in a row at which stones come up.</summary>
    public int Sections { get; init; } = 4;

    /// <summary>Force and damage for each kind of target.</summary>
    public KickParameters[] KickParameters { get; init; } = [];

    /// <summary>Damage to the balance of robots that can turn into vehicles.</summary>
    public float EquilibriumDamage { get; init; }

    public float ImpactDamage { get; init; }
}

public sealed class EyeLaserAbilityParameters : BaseAbilityParameters
{
    /// <summary>The weapon that his eyes fire.</summary>
    public Key<WeaponInfo> WeaponName { get; init; }
}
