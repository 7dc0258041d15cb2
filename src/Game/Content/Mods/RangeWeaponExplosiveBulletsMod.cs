using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Makes some of a gun's bullets explode.</summary>
public sealed class RangeWeaponExplosiveBulletsMod : BaseMod
{
    public ExplosionType ExplosiveBulletType { get; init; } = ExplosionType.HeavyImpactBullet;

    /// <summary>Percent, for each level.</summary>
    [MinMaxRange(0, 100)]
    public float[] ExplosiveBulletChance { get; init; } = [0, 20, 40, 60, 80, 100];

    protected override float[] LevelValues => ExplosiveBulletChance;

    protected override void Apply(IRangedModable weapon, float value)
        => (weapon.ExplosiveBulletType, weapon.ExplosiveBulletChance) = (ExplosiveBulletType, (int)value);
}
