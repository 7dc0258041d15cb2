namespace Halyard.Game.Content;

/// <summary>The player's progress, as far as requirements ask for it.</summary>
public interface IPlayerProgress
{
    int Level { get; }

    /// <summary>The largest number of waves survived in the arena.</summary>
    int ArenaRecord { get; }

    bool Owns(string itemId);

    /// <summary>A flag of the saved game; false if it was never saved.</summary>
    bool IsSet(string key);
}

/// <summary>A condition that the hero must meet before the shop sells him an item. Its kinds are named in the table's class column.</summary>
[Database("requirements", "SpecialRequirement")]
public class SpecialRequirement : ContentInfo
{
    public string ShortDescriptionKey { get; init; } = "";
    public string FullDescriptionKey { get; init; } = "";

    /// <summary>Replaces "{0}" in both descriptions. A record stands for its title.</summary>
    public virtual object? DescriptionArgument => null;

    public bool IsFulfilled(IPlayerProgress player) => GetCurrentProgression(player) >= GetMaxProgression();

    public virtual int GetCurrentProgression(IPlayerProgress player) => 0;

    public virtual int GetMaxProgression() => 1;
}

public sealed class ArenaWavesRequirement : SpecialRequirement
{
    public required int RequiredWavesCount { get; init; }

    public override object DescriptionArgument => RequiredWavesCount;

    public override int GetCurrentProgression(IPlayerProgress player) => player.ArenaRecord;

    public override int GetMaxProgression() => RequiredWavesCount;
}

public sealed class PlayerLevelRequirement : SpecialRequirement
{
    public required int RequiredLevel { get; init; }

    public override object DescriptionArgument => RequiredLevel;

    public override int GetCurrentProgression(IPlayerProgress player) => player.Level;

    public override int GetMaxProgression() => RequiredLevel;
}

public sealed class IsItemBoughtRequirement : SpecialRequirement
{
    public required Key<ShopItemInfo> RequiredItem { get; init; }

    public override object DescriptionArgument => RequiredItem;

    public override int GetCurrentProgression(IPlayerProgress player) => player.Owns(RequiredItem.Name) ? 1 : 0;
}

public sealed class UnlockByKey : SpecialRequirement
{
    public required string NeededKey { get; init; }

    public override int GetCurrentProgression(IPlayerProgress player) => player.IsSet(NeededKey) ? 1 : 0;
}
