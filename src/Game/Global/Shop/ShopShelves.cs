/*
 * Keeps the shop's category order, icons and title keys in one static table, so that the list of
 * tabs and the lookups by category can't drift apart. Categories is drawn from the table once,
 * while IconOf and TitleOf search it at each call and fall back to general values.
 */
using Halyard.Game.Content;

namespace Halyard.Game.Global.Shop;

/// <summary>The categories of the shop screen in order, with icons and titles.</summary>
public static class ShopShelves
{
    private static readonly (ShopCategory Category, string Icon, string TitleKey)[] All =
    [
        (ShopCategory.Recommend, "star", "For you"), (ShopCategory.Discount, "calendar", "Shelf/Discount"),
        (ShopCategory.Melee, "bat", "Shelf/Melee"), (ShopCategory.Pistols, "pistol", "SkillPistols"),
        (ShopCategory.SubMachineGun, "smg", "SkillSubMachineGuns"), (ShopCategory.ShotGun, "shotgun", "SkillShotguns"),
        (ShopCategory.Rifle, "rifle", "SkillRifles"), (ShopCategory.MachineGun, "machinegun", "SkillMachineGuns"),
        (ShopCategory.Launcher, "launcher", "SkillLaunchers"), (ShopCategory.UniqueWeapon, "raygun", "SkillUniqeGuns"),
        (ShopCategory.Grenade, "grenade", "Shelf/Grenade"), (ShopCategory.AmmunitionBox, "ammo", "Shelf/Ammunition"),
        (ShopCategory.Items, "medkit", "SkillKits"), (ShopCategory.Buff, "stamina", "Shelf/Buff"), (ShopCategory.Packs, "gift", "Store/Packs"),
        (ShopCategory.Parachute, "parachute", "Shelf/Parachute"), (ShopCategory.UniqueStuff, "magnet", "Shelf/UniqueStuff"),
        (ShopCategory.Abilities, "hook", "Shelf/Abilities"), (ShopCategory.Archetypes, "robot", "Shelf/Archetypes"),
        (ShopCategory.VehicleWeapon, "tank", "SkillVehicleWeapon"), (ShopCategory.VideoCoinItems, "ticket", "Currency/VideoCoins"),

        // What is often bought stands at the end, where keys arrive at once: they go around.
        (ShopCategory.Accessory, "knot", "Shelf/Accessory"), (ShopCategory.Face, "mask", "Shelf/Face"),
        (ShopCategory.Body, "clothes", "Shelf/Body"), (ShopCategory.Head, "hat", "Shelf/Head"),
        (ShopCategory.VehicleColors, "paint", "Shelf/Paints"), (ShopCategory.SaleableVehicle, "car", "Shelf/Vehicles"),
    ];

    /// <summary>
    /// Static initialisers run in textual order, so this must stay below All; above it, All would
    /// still be null and the type would fail to load.
    /// </summary>
    public static IReadOnlyList<ShopCategory> Categories { get; } = [.. All.Select(shelf => shelf.Category)];

    /// <summary>
    /// For a category without a row, such as QuestPrepare, Array.Find returns a default tuple whose
    /// strings are null, which gives "shop".
    /// </summary>
    public static string IconOf(ShopCategory category) => Array.Find(All, shelf => shelf.Category == category).Icon ?? "shop";

    /// <summary>
    /// Returns a key to be translated, not finished text; QuestPrepare, which has no row, gets
    /// "Shop".
    /// </summary>
    public static string TitleOf(ShopCategory category) => Array.Find(All, shelf => shelf.Category == category).TitleKey ?? "Shop";
}
