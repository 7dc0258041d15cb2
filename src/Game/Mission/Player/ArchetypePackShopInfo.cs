using Halyard.Game.Content;

namespace Halyard.Game.Mission.Player;

/// <summary>What the shop sells: a form with the other that it changes into.</summary>
public sealed class ArchetypePackShopInfo : ShopItemInfo
{
    public Key<ArchetypeInfo>[] Archetypes { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Archetype;
}
