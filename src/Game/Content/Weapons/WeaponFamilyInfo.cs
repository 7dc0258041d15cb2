using Halyard.Game.Content.Stats;

namespace Halyard.Game.Content;

/// <summary>A family of weapons, which share skills, levels and modifications.</summary>
[Database("weapon-families", "WeaponFamily")]
public sealed class WeaponFamilyInfo : ContentInfo
{
    public Key<StatTypeInfo> DamageStat { get; init; }
    public Key<StatTypeInfo> FireRateStat { get; init; }
    public Key<StatTypeInfo> CartridgeClipSizeStat { get; init; }
    public Key<StatTypeInfo> ReloadSpeedStat { get; init; }
    public Key<StatTypeInfo> MaxAmmoStat { get; init; }
    public Key<WeaponProgressionCurveInfo> ProgressionCurve { get; init; }
    public Key<ModsComposition> ModsComposition { get; init; }

    /// <summary>How many rounds the hero carries for a gun of this family.</summary>
    public int CapacityOf(RangeWeaponInfo gun, IStatsManager stats)
        => (int)MathF.Round(gun.MaxAmmo * (1 + (MaxAmmoStat.IsNone ? 0 : stats.GetStatValue(MaxAmmoStat.Name))));
}
