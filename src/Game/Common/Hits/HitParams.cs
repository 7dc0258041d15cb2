using System.Numerics;

namespace Halyard.Game.Common.Hits;

/// <summary>One hit on its way from whoever deals it to the manager that owns the target.</summary>
public record struct HitParams
{
    private HitCondition optionalCondition;

    /// <summary>The object that is hit.</summary>
    public int OwnerId { get; set; }

    /// <summary>Who or what hits it.</summary>
    public int OtherId { get; set; }

    /// <summary>Before the target's resistances.</summary>
    public float Damage { get; set; }

    /// <summary>Takes from the target's balance; without any left it falls.</summary>
    public float EquilibriumDamage { get; set; }

    public DamageType DamageType { get; set; }
    public Vector3 HitPos { get; set; }
    public Vector3 HitDir { get; set; }

    public void ChangeOptionalCondition(HitCondition flag, bool value)
        => optionalCondition = value ? optionalCondition | flag : optionalCondition & ~flag;

    public readonly bool IsContainsOptionalCondition(HitCondition flag) => (optionalCondition & flag) == flag;

    public readonly bool IsContainsAnyOptionalCondition(HitCondition flags) => (optionalCondition & flags) != 0;
}
