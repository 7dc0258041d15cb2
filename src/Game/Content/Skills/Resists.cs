using Halyard.Game.Common.Hits;

namespace Halyard.Game.Content;

/// <summary>Which share of the damage a body ignores, by kind of damage.</summary>
[Database("resists", "Resists")]
public sealed class Resists : ContentInfo
{
    public DamageResist[] DamageResists { get; init; } = [];

    public float CalculateDamageByResistance(DamageType damageType, float damage) => (1 - GetResistValue(damageType)) * damage;

    public float GetResistValue(DamageType damageType)
    {
        foreach (var entry in DamageResists)
            if (entry.DamageType == damageType) return entry.Resist;
        return 0;
    }
}
