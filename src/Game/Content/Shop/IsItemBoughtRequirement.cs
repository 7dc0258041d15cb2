/*
 * Points by key at the shop item that a condition asks about; creation must set it.
 */
namespace Halyard.Game.Content;

public sealed class IsItemBoughtRequirement : SpecialRequirement
{
    public required Key<ShopItemInfo> RequiredItem { get; init; }
}
