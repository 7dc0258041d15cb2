using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Something that the hero can do.</summary>
[Database("abilities", "AbilityName", Order = 10)]
public sealed class AbilityInfo : ShopItemInfo
{
    /// <summary>Of its sign on the screen.</summary>
    public string AbilityButtonSprite { get; init; } = "";

    /// <summary>Settings of its own, if it has any.</summary>
    [SelectiveString("AbilityParameters")]
    public string AbilityParameters { get; init; } = "";

    /// <summary>Name of the class that runs it.</summary>
    public required string ControllerType { get; init; }

    /// <summary>Names of the control modes in which he can do it: their classes, or interfaces of theirs.</summary>
    public string[] AffectedActors { get; init; } = [];

    public int AbilitySlot { get; init; }

    /// <summary>Waits for a key; the others work by themselves.</summary>
    public bool IsActiveAbility { get; init; }

    public float AbilityCooldown { get; init; }

    public override ShopItemType GetShopItemType() => ShopItemType.Ability;
}
