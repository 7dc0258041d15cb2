using System.Numerics;
using Halyard.Game.Common.Ids;

namespace Halyard.Game.Common.Hits;

/// <summary>The data of one hit, passed from the attacker to the manager that owns the target.</summary>
public record struct HitParams
{
    /// <summary>Damage that kills anybody.</summary>
    private const float CertainDeath = 100_000;

    private HitCondition optionalCondition;

    /// <summary>Id of the target.</summary>
    public int OwnerId { get; set; }

    /// <summary>Id of the attacker.</summary>
    public int OtherId { get; set; }

    /// <summary>Damage before the target's resistances.</summary>
    public float Damage { get; set; }

    /// <summary>Balance damage; without balance left the target falls.</summary>
    public float EquilibriumDamage { get; set; }

    public DamageType DamageType { get; set; }
    public Vector3 HitPos { get; set; }
    public Vector3 HitDir { get; set; }

    /// <summary>The way that hand, foot or weapon goes as it lands, which is down for a blow from above. None for a shot.</summary>
    public Vector3 Swing { get; set; }

    /// <summary>A hit by nobody that kills whoever takes it.</summary>
    public static HitParams Deadly(int target)
        => new() { OwnerId = target, OtherId = RuntimeIDUtils.UndefinedID, Damage = CertainDeath, DamageType = DamageType.Simple };

    public void ChangeOptionalCondition(HitCondition flag, bool value)
        => optionalCondition = value ? optionalCondition | flag : optionalCondition & ~flag;

    public readonly bool IsContainsOptionalCondition(HitCondition flag) => (optionalCondition & flag) == flag;

    public readonly bool IsContainsAnyOptionalCondition(HitCondition flags) => (optionalCondition & flags) != 0;
}
