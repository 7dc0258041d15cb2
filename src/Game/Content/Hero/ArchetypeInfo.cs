using Halyard.Game.Common.Hits;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>A form of the hero: his own, a robot, a giant.</summary>
[Database("hero-forms", "Archetype", Order = 11)]
public class ArchetypeInfo : ShopItemInfo
{
    public const string Default = "Archetype/Default";

    /// <summary>The control mode of the hero as he is.</summary>
    public const string OwnActor = "DefaultPlayerActor";

    public Key<ArchetypePackShopInfo> Pack { get; init; }
    [MinMaxRange(1, 100_000)]
    public float MaxHealth { get; init; }
    public float MaxStamina { get; init; }

    /// <summary>Whether these weapons replace those that he has equipped.</summary>
    public bool OverrideWeapon { get; init; }

    public Key<WeaponInfo>[] Weapons { get; init; } = [];
    /// <summary>Weapons that can't be equipped in this form.</summary>
    public Key<WeaponInfo>[] BlockedWeapons { get; init; } = [];

    public Key<ClothesInfo>[] BlockedClothes { get; init; } = [];

    public Key<ComplexItem>[] BlockedComplexItems { get; init; } = [];

    public Key<SupportItemInfo>[] BlockedSupportItems { get; init; } = [];

    public bool OverrideAbilities { get; init; }
    public Key<AbilityInfo>[] Abilities { get; init; } = [];
    public bool IsTransformer { get; init; }

    /// <summary>What he is made of, for the effects of hits on him.</summary>
    public HittableType HittableType { get; init; }

    public Key<Resists> Resists { get; init; }
    public Key<PlayerStaminaConfig> StaminaConfig { get; init; }
    public Key<PlayerDamageReduceConfig> DamageReduceConfig { get; init; }

    public Key<PlayerModelInfo> PlayerModelName { get; init; } = new(PlayerModelInfo.Default);

    /// <summary>The model for menus; empty where they show the one that is played.</summary>
    public string MenuModel { get; init; } = "";

    /// <summary>The statistic that counts kills in this form.</summary>
    public GameStatisticsType KillStatistic { get; init; } = GameStatisticsType.None;

    /// <summary>Name of the control mode for moving on foot.</summary>
    public string DefaultActor { get; init; } = OwnActor;

    /// <summary>Camera settings for a body of this size.</summary>
    [SelectiveString("ThirdPersonCameraConfig")]
    public string NoAimCameraConfigName { get; init; } = ThirdPersonConfigType.Default;

    [SelectiveString("ThirdPersonCameraConfig")]
    public string AimCameraConfigName { get; init; } = ThirdPersonConfigType.Aim;

    /// <summary>Camera settings while he looks along his raised gun. A form with settings of its own for aiming takes those.</summary>
    public string SightsCameraConfigName => AimCameraConfigName == ThirdPersonConfigType.Aim ? ThirdPersonConfigType.Sights : AimCameraConfigName;

    /// <summary>Camera settings while others shoot at him and he does not fight. A form with settings of its own keeps those.</summary>
    public string UnderFireCameraConfigName
        => NoAimCameraConfigName == ThirdPersonConfigType.Default ? ThirdPersonConfigType.UnderFire : NoAimCameraConfigName;

    /// <summary>Camera settings while he lies.</summary>
    [SelectiveString("ThirdPersonCameraConfig")]
    public string RagdollCameraConfigName { get; init; } = ThirdPersonConfigType.Ragdoll;

    public QuestLocationType[] AllowedLocations { get; init; } = [];

    public bool AllowedInQuests { get; init; }
    public bool CanUseMetro { get; init; } = true;
    public EffectSize ArchetypeEffectSize { get; init; }

    public bool IsBlockedItem(string itemId)
        => Names(BlockedWeapons, itemId) || Names(BlockedClothes, itemId) || Names(BlockedComplexItems, itemId) || Names(BlockedSupportItems, itemId);

    public override ShopItemType GetShopItemType() => ShopItemType.Archetype;

    private static bool Names<T>(Key<T>[] keys, string itemId) where T : class, IInfo => Array.IndexOf(keys, new(itemId)) >= 0;
}
