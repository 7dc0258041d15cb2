using Halyard.Game.Common.Hits;

namespace Halyard.Game.Content;

/// <summary>Resistances of a body: the fraction of the damage that it ignores, by damage type.</summary>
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
