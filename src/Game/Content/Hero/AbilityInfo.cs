namespace Halyard.Game.Content;

/// <summary>Something that the hero can do.</summary>
[Database("abilities", "AbilityName", Order = 10)]
public sealed class AbilityInfo : ShopItemInfo
{
    public int AbilitySlot { get; init; }

    /// <summary>Waits for a key; the others work by themselves.</summary>
    public bool IsActiveAbility { get; init; }

    public float AbilityCooldown { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Ability;
}
