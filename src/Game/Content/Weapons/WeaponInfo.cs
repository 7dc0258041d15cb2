using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>The definition of a weapon of the hero, or of a gun of a vehicle or robot. Its kinds are named in the table's class column.</summary>
[Database("weapons", "Weapon", Order = 8)]
public class WeaponInfo : ShopItemInfo, IPlayerWeapon
{
    /// <summary>Saved key of the equipped gun's rating, with which the shop compares others.</summary>
    public const string EquippedRatingKey = "CurrentEquippedWeaponRating";

    public WeaponType WeaponType { get; init; }
    public WeaponSlot WeaponSlot { get; init; }
    public WeaponTier WeaponTier { get; init; }
    public int WeaponRating { get; init; } = 1;

    /// <summary>The family with the stats, level curve and modifications that improve it.</summary>
    public Key<WeaponFamilyInfo> StatFamily { get; init; }

    /// <summary>Name of its model in content/models/weapons.</summary>
    public string Model { get; init; } = "";

    public DamageType DamageType { get; init; }
    public float Damage { get; init; }
    public float EquilibriumDamage { get; init; }

    /// <summary>Shots or blows a second. Clips of melee moves are sped up to match.</summary>
    public float FireRate { get; init; }

    [MinMaxRange(0, 100)]
    public int CritChance { get; init; }

    public float CritRate { get; init; } = 1;
    public bool CanShootFromCar { get; init; }
    public bool CanShootOnAir { get; init; }
    public bool CanShootUnderwater { get; init; }
    public bool HideCrosshair { get; init; }
    public bool IsHideDuringRunning { get; init; }

    [SelectiveString("WeaponAbility")]
    public string WeaponAbility { get; init; } = "None";

    public Template? GameplayModel => Model == "" ? null : WeaponModels.Get(Model);
    public DamageType DmgType => DamageType;

    /// <summary>The middle of its key: "Pistol" for "Weapon/Pistol/Pistol9mm".</summary>
    public string AnalyticsCategory => string.Join('_', GetName().Split('/').Skip(1).SkipLast(1));

    public virtual bool HasRange() => true;

    public override IEnumerable<string> GetModels() => Model == "" ? base.GetModels() : [.. base.GetModels(), WeaponModels.PathOf(Model)];

    /// <summary>Crafted upgrades of a robot's gun, the best last.</summary>
    public Key<WeaponInfo>[] CraftedGrades { get; init; } = [];

    /// <summary>Name of the best crafted upgrade that the player owns, else of the gun itself.</summary>
    public string BestGrade(Predicate<string> isOwned) => CraftedGrades.Select(grade => grade.Name).LastOrDefault(name => isOwned(name), GetName());

    public override ShopItemType GetShopItemType() => ShopItemType.Weapon;
}
