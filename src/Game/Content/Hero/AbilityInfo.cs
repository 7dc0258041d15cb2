using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>An ability of the hero.</summary>
[Database("abilities", "AbilityName", Order = 10)]
public sealed class AbilityInfo : ShopItemInfo
{
    /// <summary>Icon of the ability's button.</summary>
    [SelectiveString(KeyLists.Icons)]
    public string AbilityButtonSprite { get; init; } = "";

    /// <summary>Key of its own settings, if it has any.</summary>
    [SelectiveString("AbilityParameters")]
    public string AbilityParameters { get; init; } = "";

    /// <summary>Name of its controller class.</summary>
    public required string ControllerType { get; init; }

    /// <summary>Names of the control modes in which it works: classes, or interfaces of theirs.</summary>
    public string[] AffectedActors { get; init; } = [];

    public int AbilitySlot { get; init; }

    /// <summary>Whether it is triggered by a key; passive abilities work by themselves.</summary>
    public bool IsActiveAbility { get; init; }

    public float AbilityCooldown { get; init; }

    /// <summary>Whether it is a kick, which has a key of its own besides that of its slot.</summary>
    public bool IsKick => ControllerType == "KickAbilityController";

    /// <summary>Whether it works in none of the hero's own control modes, but only in those of a robot or a monster, which bring it along.</summary>
    public bool IsOnlyForForms(IDatabaseManager databaseManager)
    {
        var foreign = databaseManager.GetAllInfoByType<ArchetypeInfo>().Select(form => form.DefaultActor).Where(actor => actor != ArchetypeInfo.OwnActor);
        return Array.TrueForAll(AffectedActors, foreign.Contains);
    }

    public override ShopItemType GetShopItemType() => ShopItemType.Ability;
}
