using Halyard.Engine.Maths;

namespace Halyard.Game.Content;

/// <summary>Smoke and fire of a damaged vehicle.</summary>
[Database("vehicle-damage", "VehicleDamage")]
public sealed class VehicleDamageEffectParameters : ContentInfo
{
    /// <summary>Maps the fraction of lost health to an index in <see cref="EffectType"/>.</summary>
    public required Curve DamagePercentToEffectCurve { get; init; }

    public required string[] EffectType { get; init; }

    /// <param name="currentHP">From 0 to 1.</param>
    public string GetEffectForHP(float currentHP)
        => EffectType[Math.Clamp((int)DamagePercentToEffectCurve[1 - Math.Clamp(currentHP, 0, 1)], 0, EffectType.Length - 1)];
}
