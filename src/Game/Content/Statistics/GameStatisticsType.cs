/*
 * Numbers the counters that rows of the statistics screen select through StatisticsData.Type.
 * Members stand in blocks that mostly start at a hundred, but a block does not fix the unit:
 * counts, distances and times can be neighbours. Because saved games hold the names, renaming a
 * member cuts it off from values saved under the old name.
 */
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Content;

/// <summary>Lifetime statistics of the player. The names are part of saved games.</summary>
[SavedAs("statistic")]
public enum GameStatisticsType
{
    /// <summary>
    /// Lies outside the counters; an unset value is KillPeople, which is 0, so None has to be given
    /// explicitly.
    /// </summary>
    None = -1,

    KillPeople = 0, KillPeopleOnVehicle = 1, KillDriverOrPassenger = 2, KillPeopleWithGun = 3, KillPeopleWithExplosion = 4,
    KillPeopleWithMeleeWeapon = 5, KillPeopleHandToHand = 6, KillCops = 7, Headshot = 8, KillPeopleWithEyeLaser = 9, KillNPCWithGun = 10,

    TheftVehicle = 100, DestroyVehicles = 101, DestroyPoliceVehicles = 102, DestroyPoliceHelicopters = 103,

    LevelUp = 200, FullSkill = 201, CompleteQuest = 202, LootChest = 203,

    ResetPoliceRate = 300, GetPoliceStars = 301,

    // Ways, in metres.
    Walking = 400, Driving = 401, Swimming = 402, FreeFall = 403, DriveCar = 404, DriveMoto = 405, DriveTank = 406, DrivePlane = 407,
    DriveHelicopter = 408, FlyInCar = 409, FlyInMoto = 410,

    /// <summary>
    /// Stands between the distances and Underwater without being a distance, so a range test from
    /// 400 up would wrongly treat it as metres.
    /// </summary>
    UseJumper = 411,

    // In physics steps.
    Underwater = 412,

    /// <summary>
    /// A row for one of these fits StatisticsData.MultiValue, which shows the item with the highest
    /// count instead of a plain number.
    /// </summary>
    FavoriteCar = 450, FavoritePistol = 451, FavoriteSMG = 452, FavoriteShotgun = 453, FavoriteHeavy = 454, FavoriteRPG = 455,
    FavoriteMelee = 456, FavoriteRifle = 457, FavoriteThrow = 458,

    Jumping = 500, KnockDownPillars = 501, KnockDownTrashCans = 502, KnockDownFences = 503, KickNPC = 504, KickPillars = 505,
    KickTrashCans = 506, KickFences = 507,

    UseMedKit = 600, UseArmorKit = 601, UseRepairKit = 602, ShootingFromGun = 603, ShootProjectile = 604, UseKickAbility = 605,
    UseRopeAbility = 606, UseParachute = 607, UseAerostat = 608, UseStaminaKit = 609,

    SpendMoney = 700, SpendGems = 701, BuyWeapon = 702, BuyClothes = 703, BuyVehicles = 704, BuyAbilities = 705, BuyConsumables = 706,
    BuyAmmo = 707, SpendSP = 708,

    DropCopCollection = 800, DropCopStarCollection = 801, BicepsCollection = 802, RopeCollection = 803, HookCollection = 804,

    /// <summary>
    /// The kills by transformer kind run from 901 to 906; the members on either side count other
    /// things.
    /// </summary>
    PreferredArchetype = 900, KillByTransformerCar = 901, KillByTransformerAircraft = 902, KillByTransformerTank = 903,
    KillByTransformerBall = 904, KillByTransformerHelicopter = 905, KillByTransformerMoto = 906, BuyTransformers = 907, JumpKillNpcs = 908,
}
