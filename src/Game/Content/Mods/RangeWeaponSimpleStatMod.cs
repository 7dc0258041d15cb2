namespace Halyard.Game.Content;

public enum StatType { Damage, FireRate, Stability, ClipSize, ReloadSpeed, CriticalChance, CriticalRate, RicochetCount, ChainShotCount }

/// <summary>Raises a gun's stat: one of the first five by a percentage, or one of the others to a value.</summary>
public sealed class RangeWeaponSimpleStatMod : BaseMod
{
    public StatType Stat { get; init; }

    public float[] BonusValues { get; init; } = [0, 5, 10, 15, 20, 25];

    protected override float[] LevelValues => BonusValues;

    protected override float ValueOn(RangeWeaponInfo gun, float value) => Stat switch
    {
        StatType.CriticalChance => Math.Max(gun.CritChance, value),
        StatType.CriticalRate => Math.Max(gun.CritRate, value),
        StatType.RicochetCount => Math.Max(gun.RicochetCount, value),
        StatType.ChainShotCount => Math.Max(gun.ChainShotCount, value),
        _ => value,
    };

    protected override void Apply(IRangedModable weapon, float value)
    {
        float factor = 1 + value / 100;
        int whole = (int)MathF.Round(value);
        switch (Stat)
        {
            case StatType.Damage: weapon.Damage *= factor; break;
            case StatType.FireRate: weapon.FireRate *= factor; break;
            case StatType.Stability: weapon.Stability *= factor; break;
            case StatType.ClipSize: weapon.CartridgeClipSize = (int)MathF.Round(weapon.CartridgeClipSize * factor); break;
            case StatType.ReloadSpeed: weapon.ReloadSpeed *= factor; break;

            // A gun that is better than this by itself stays so: nobody spends a point to make it worse.
            case StatType.CriticalChance: weapon.CritChance = Math.Max(weapon.CritChance, whole); break;
            case StatType.CriticalRate: weapon.CritRate = Math.Max(weapon.CritRate, value); break;
            case StatType.RicochetCount: weapon.RicochetCount = Math.Max(weapon.RicochetCount, whole); break;
            case StatType.ChainShotCount: weapon.ChainShotCount = Math.Max(weapon.ChainShotCount, whole); break;
        }
    }
}
