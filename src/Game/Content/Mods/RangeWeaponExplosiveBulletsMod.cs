using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Gives a gun a chance of explosive bullets.</summary>
public sealed class RangeWeaponExplosiveBulletsMod : BaseMod
{
    public ExplosionType ExplosiveBulletType { get; init; } = ExplosionType.HeavyImpactBullet;

    /// <summary>Chance in percent for each level.</summary>
    [MinMaxRange(0, 100)]
    public float[] ExplosiveBulletChance { get; init; } = [0, 20, 40, 60, 80, 100];

    protected override float[] LevelValues => ExplosiveBulletChance;

    protected override void Apply(IRangedModable weapon, float value)
        => (weapon.ExplosiveBulletType, weapon.ExplosiveBulletChance) = (ExplosiveBulletType, (int)value);
}
