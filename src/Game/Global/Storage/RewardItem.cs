namespace Halyard.Game.Global.Storage;

/// <summary>A line of a reward window.</summary>
public sealed record RewardItem
{
    public string Icon { get; init; } = "";
    public int Amount { get; init; }
    public bool IsWeaponReward { get; init; }

    /// <summary>Shown with a number, because there are always several.</summary>
    public bool IsPlural { get; init; }

    public string LocalizedTitle { get; init; } = "";
    public string ItemName { get; init; } = "";
}
