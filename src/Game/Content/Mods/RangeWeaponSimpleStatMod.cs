namespace Halyard.Game.Content;

public enum StatType { Damage, FireRate, Stability, ClipSize, ReloadSpeed, CriticalChance, CriticalRate, RicochetCount, ChainShotCount }

/// <summary>
/// Raises a gun's stat: one of the first five by a percentage, or one of the others by what the level is above the first value, which is that of a plain
/// gun. So a gun that is better by itself gains as much.
/// </summary>
public sealed class RangeWeaponSimpleStatMod : BaseMod
{
    public StatType Stat { get; init; }

    public float[] BonusValues { get; init; } = [0, 5, 10, 15, 20, 25];

    protected override float[] LevelValues => BonusValues;

    protected override float ValueOn(RangeWeaponInfo gun, float value) => Stat switch
    {
        StatType.CriticalChance => gun.CritChance + GainOf(value),
        StatType.CriticalRate => gun.CritRate + GainOf(value),
        StatType.RicochetCount => gun.RicochetCount + GainOf(value),
        StatType.ChainShotCount => gun.ChainShotCount + GainOf(value),
        _ => value,
    };

    protected override void Apply(IRangedModable weapon, float value)
    {
        float factor = 1 + value / 100, gain = GainOf(value);
        int whole = (int)MathF.Round(gain);
        switch (Stat)
        {
            case StatType.Damage: weapon.Damage *= factor; break;
            case StatType.FireRate: weapon.FireRate *= factor; break;
            case StatType.Stability: weapon.Stability *= factor; break;
            case StatType.ClipSize: weapon.CartridgeClipSize = (int)MathF.Round(weapon.CartridgeClipSize * factor); break;
            case StatType.ReloadSpeed: weapon.ReloadSpeed *= factor; break;
            case StatType.CriticalChance: weapon.CritChance += whole; break;
            case StatType.CriticalRate: weapon.CritRate += gain; break;
            case StatType.RicochetCount: weapon.RicochetCount += whole; break;
            case StatType.ChainShotCount: weapon.ChainShotCount += whole; break;
        }
    }

    private float GainOf(float value) => value - BonusValues[0];
}
