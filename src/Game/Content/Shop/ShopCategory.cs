/*
 * Groups shop items under explicit numbers, from which ShopItemInfo and SkillLine take their
 * category. The numbers do not form clean ranges: Abilities at 280 lies among the skills, and
 * SkillVehicleWeapon stands apart at 400, so test for members rather than for a span.
 */
namespace Halyard.Game.Content;

/// <summary>Categories of the shop.</summary>
public enum ShopCategory
{
    /// <summary>
    /// An unset value is Body, not None. ShopItemInfo therefore starts from None explicitly, while
    /// a SkillLine row without a category passes Body on to its levels.
    /// </summary>
    None = -1, Body = 0, Head = 10, Face = 11, Legs = 20, Shoes = 21, Accessory = 22, Items = 23, DefaultCloth = 24, Ammo = 25, Melee = 30,
    Pistols = 40, SubMachineGun = 50, MachineGun = 60, Rifle = 70, ShotGun = 80, Launcher = 90, Grenade = 95, UniqueWeapon = 97, Buff = 100,
    Stats = 110, UnsaleableVehicle = 120, SaleableVehicle = 130, UniqueStuff = 140, Packs = 141, SkillCommon = 150, SkillPower = 160,
    SkillDefence = 170, SkillStamina = 180, SkillCarControl = 190, SkillMeleeWeapon = 200, SkillPistols = 210, SkillRifles = 220,
    SkillSubMachineGuns = 230, SkillMachineGuns = 240, SkillLaunchers = 250, SkillUniqeGuns = 260, SkillShotguns = 270, Abilities = 280,
    SkillKits = 290, SkillCraft = 291, SkillVehicleTransformer = 300, SkillAirplaneTransformer = 301, SkillHelicopterTransformer = 302,
    SkillFireEngineTransformer = 303, SkillSphereTransformer = 304, SkillTankTransformer = 305, SkillMotorcycleTransformer = 306,
    SkillSharkTransformer = 307, SkillVehicleWeapon = 400, VehicleColors = 600, VehicleWeapon = 1500, EyeLaser = 1600, Parachute = 2000,
    Customization = 3000, Discount = 4000, Recommend = 4100, Archetypes = 4200, Fly = 4201, AmmunitionBox = 4300, VideoCoinItems = 4400,
    QuestPrepare = 5000,
}
