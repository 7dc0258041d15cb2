namespace Halyard.Game.Global.Storage;

/// <summary>An entry of a reward window.</summary>
public sealed record RewardItem
{
    public string Icon { get; init; } = "";
    public int Amount { get; init; }
    public bool IsWeaponReward { get; init; }

    /// <summary>Whether the amount is shown.</summary>
    public bool IsPlural { get; init; }

    public string LocalizedTitle { get; init; } = "";
    public string ItemName { get; init; } = "";

    /// <summary>Says where something is found that the player cannot use at once, or what it is for; empty for all else.</summary>
    public string Note { get; init; } = "";
}
