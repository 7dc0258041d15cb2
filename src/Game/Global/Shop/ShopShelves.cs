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
        (ShopCategory.Body, "clothes", "Shelf/Body"), (ShopCategory.Head, "hat", "Shelf/Head"), (ShopCategory.Face, "mask", "Shelf/Face"),
        (ShopCategory.Accessory, "knot", "Shelf/Accessory"), (ShopCategory.Parachute, "parachute", "Shelf/Parachute"),
        (ShopCategory.UniqueStuff, "magnet", "Shelf/UniqueStuff"), (ShopCategory.Abilities, "hook", "Shelf/Abilities"),
        (ShopCategory.Archetypes, "robot", "Shelf/Archetypes"), (ShopCategory.VehicleWeapon, "tank", "SkillVehicleWeapon"),
        (ShopCategory.SaleableVehicle, "car", "Shelf/Vehicles"), (ShopCategory.VehicleColors, "paint", "Shelf/Paints"),
        (ShopCategory.VideoCoinItems, "ticket", "Currency/VideoCoins"),
    ];

    public static IReadOnlyList<ShopCategory> Categories { get; } = [.. All.Select(shelf => shelf.Category)];

    public static string IconOf(ShopCategory category) => Array.Find(All, shelf => shelf.Category == category).Icon ?? "shop";

    public static string TitleOf(ShopCategory category) => Array.Find(All, shelf => shelf.Category == category).TitleKey ?? "Shop";
}
