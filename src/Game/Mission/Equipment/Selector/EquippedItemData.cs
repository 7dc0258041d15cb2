using Halyard.Game.Content;

namespace Halyard.Game.Mission.Equipment.Selector;

/// <summary>An equipped weapon for the selector.</summary>
/// <param name="IsSelected">It is in his hand.</param>
/// <param name="LoadedAmmo">Rounds in the weapon, or <see cref="NotCounted"/>.</param>
/// <param name="TotalAmmo">Rounds in reserve, or <see cref="NotCounted"/>.</param>
public sealed record EquippedItemData(bool IsSelected, int LoadedAmmo, int TotalAmmo, WeaponInfo PlayerWeapon)
{
    public const int NotCounted = int.MaxValue;
}
