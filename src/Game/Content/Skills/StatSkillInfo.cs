namespace Halyard.Game.Content;

/// <summary>One level of a skill. All levels that the player owns count together.</summary>
public sealed class StatSkillInfo : ShopItemInfo
{
    public Key<StatTypeInfo> StatTypeName { get; init; }
    public float IncreaseArg { get; init; }
    public int StatLvl { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Other;
}
