/*
 * Answers the HUD's weapon questions with constants, through extension methods that read none of
 * their arguments. Nothing reloads, locks or ignores input here, SwitchWeapon has no effect, and
 * each weapon gets the same name.
 */
using Halyard.Game.Content;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Hud;

/// <summary>What the HUD asks of the armoury, answered for fists and one pistol.</summary>
internal static class WeaponQuestions
{
    public static float Cooldown(this IWeaponTypeControl control) => 1;

    public static bool StartReloading(this IWeaponAmmo ammo) => false;

    public static bool IsIgnoreInput(this IPlayerWeaponManager manager, ShotSlot slot) => false;

    public static bool IsSwitchLock(this IPlayerWeaponManager manager, ShotSlot slot) => false;

    public static void SwitchWeapon(this IPlayerWeaponManager manager, ShotSlot slot, bool forward) { }

    /// <summary>
    /// Empty and not null, so a caller can loop over it at once; the filter is never called.
    /// </summary>
    public static IEnumerable<IPlayerWeapon> GetWeapons(this IPlayerWeaponManager manager, ShotSlot slot, Predicate<IPlayerWeapon> filter) => [];

    public static string GetName(this IPlayerWeapon weapon) => "Weapon/Pistol/Pistol9mm";
}
