/*
 * Lists kinds of records as plans, each joining a table, the class of its records and the list of
 * their names. It holds data only. Catalogue does the reading, from DatabasePlan.All, and treats a
 * plan in one of two ways: if content/records has the table, its rows make records of the plan's
 * class or a subclass; if not, each key of the list makes a record with nothing but a name, except
 * keys that contain None. Plans are worked through in order, and of two records with the same name
 * the first stays while the later is reported as a fault.
 */
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.LoadScene;
using Halyard.Game.Global.Performance;
using Halyard.Game.Global.Sound;
using Halyard.Game.Global.Sound.Radio;
using Halyard.Game.Global.Statistics;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Activity;
using Halyard.Game.Mission.NPC;
using Halyard.Game.Mission.Player;
using Halyard.Game.Mission.Player.Experience;
using Halyard.Game.Mission.Police;
using Halyard.Game.Mission.Traffic;
using Halyard.Game.Mission.Vehicle;
using Halyard.Game.Mission.Weapon;
using Halyard.Game.Mission.World;
using Halyard.Game.Mission.World.Ambient;
using Halyard.Game.Mission.World.Districts;

namespace Halyard.Game.Content;

/// <summary>All kinds of records. Lists in the shop and elsewhere follow this order.</summary>
internal static class Databases
{
    /// <summary>
    /// Built once and then shared. The compiler checks the classes but not the two strings: the
    /// first is a file name in content/records without .csv, the last one in content/keys without
    /// .txt. Where a class has a Database attribute, as CraftRecipeInfo has with "recipes" and
    /// "CraftRecipes", a row repeats its strings, so change both together. A row names the base
    /// class of its table; subclasses need no row, since a cell in the column "class" selects them.
    /// In "collections", for example, DroppableCollectionInfo in that cell makes such a record,
    /// because it derives from CollectionInfo and shares its namespace and assembly.
    /// </summary>
    public static IReadOnlyList<DatabasePlan> All { get; } =
    [
        new("ammo", typeof(AmmoInfo), "Ammo"),
        new("buffs", typeof(BuffInfo), "Buff"),
        new("clothes", typeof(ClothesInfo), "Clothes"),
        new("currencies", typeof(CurrencyInfo), "Currency"),
        new("items", typeof(ItemInfo), "Item"),
        new("people", typeof(NPCInfo), "NPC"),
        new("skills", typeof(SkillLine), "StatSkill"),
        new("vehicles", typeof(VehicleInfo), "Vehicle"),
        new("weapons", typeof(WeaponInfo), "Weapon"),
        new("stats", typeof(StatTypeInfo), "StatType"),
        new("people-weapons", typeof(NPCWeaponInfo), "NPCWeapon"),
        new("pickups", typeof(PickupInfo), "PickupName"),
        new("stations", typeof(RadioStationInfo), "RadioStation"),
        new("hit-animations", typeof(HitAnimationInfo), "HitAnimation"),
        new("shop-animations", typeof(ShopPreviewAnimationInfo), "ShopPreviewAnim"),
        new("vehicle-colours", typeof(VehicleColorsInfo), "VehicleColorsName"),
        new("ambients", typeof(LocationAmbient), "LocationAmbient"),
        new("pedestrian-animations", typeof(PedestrianAnimationSetInfo), "PedestrianAnimationSet"),
        new("police-sets", typeof(CopSpawnSetInfo), "CopAlarmLevel"),
        new("districts", typeof(District), "District"),
        new("target-marks", typeof(TargetMarkInfo), "TargetMarkNames"),
        new("sounds", typeof(SoundInfo), "SoundTypes"),
        new("abilities", typeof(AbilityInfo), "AbilityName"),
        new("collections", typeof(CollectionInfo), "Collection"),
        new("achievements", typeof(AchievementInfo), "Achievement"),
        new("crimes", typeof(CriminalAction), "Criminal"),
        new("weapon-mod-lines", typeof(ModsComposition), "ModsCompositions"),
        new("weapon-levels", typeof(WeaponProgressionCurveInfo), "WeaponProgressionCurves"),
        new("weapon-mods", typeof(BaseMod), "Mods"),
        new("status-effects", typeof(StatusEffectInfo), "StatusEffect"),
        new("bosses", typeof(BossInfo), "Boss"),
        new("collection-sets", typeof(CollectionSetInfo), "CollectionSet"),
        new("login-rewards", typeof(RewardPeriod), "RewardWeekNames"),
        new("requirements", typeof(SpecialRequirement), "SpecialRequirement"),
        new("hazard-zones", typeof(VoidZoneInfo), "VoidZoneNames"),
        new("daily-tasks", typeof(DailyTaskDifficultyInfo), "DailyTaskDifficultyContainers"),
        new("car-spawns", typeof(CarForSpawn), "CarForSpawn"),
        new("transformers", typeof(TransformerInfo), "Transformer"),
        new("car-sounds", typeof(CarSound), "CarEngineInfo"),
        new("hero-forms", typeof(ArchetypeInfo), "Archetype"),
        new("encounters", typeof(BaseRandomEncounterInfo), "RandomEncounter"),
        new("people-skins", typeof(NPCSkinInfo), "NPCSkinName"),
        new("arena-ranks", typeof(ArenaRankInfo), "ArenaRank"),
        new("hero-models", typeof(PlayerModelInfo), "PlayerModel"),
        new("ammo-boxes", typeof(AmmunitionBoxInfo), "AmmunitionType"),
        new("packs", typeof(PackInfo), "ShopPacks"),
        new("complex-items", typeof(ComplexItem), "ComplexItem"),
        new("hero-form-packs", typeof(ArchetypePackShopInfo), "ArchetypePack"),
        new("support-items", typeof(SupportItemInfo), "SupportItem"),
        new("recipes", typeof(CraftRecipeInfo), "CraftRecipes"),
        new("craft-resources", typeof(CraftResourceInfo), "CraftResources"),
        new("scenes", typeof(SceneContainer), "SceneNames"),
        new("game-modes", typeof(SceneLink), "GameModeName"),
        new("quality", typeof(QualityConfig), "QualityConfig"),
        new("statistics", typeof(StatisticsData), "Statistics"),

        // What several records share.
        new("resists", typeof(Resists), "Resists"),
        new("loot", typeof(LootInfo), "Loot"),
        new("weapon-families", typeof(WeaponFamilyInfo), "WeaponFamily"),
        new("stamina-costs", typeof(PlayerStaminaConfig), "StaminaCosts"),
        new("damage-reducers", typeof(PlayerDamageReduceConfig), "DamageReducers"),
        new("experience", typeof(ExperienceInfo), "Experience"),
    ];
}
