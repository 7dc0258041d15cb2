namespace Halyard.Game.Content;

/// <summary>A shop item that contains a form and the other one that it changes into.</summary>
[Database("hero-form-packs", "ArchetypePack", Order = 15)]
public sealed class ArchetypePackShopInfo : ShopItemInfo
{
    public const string Default = "ArchetypePack/Default";

    public Key<ArchetypeInfo>[] Archetypes { get; init; } = [];

    public override ShopItemType GetShopItemType() => ShopItemType.Archetype;
}
