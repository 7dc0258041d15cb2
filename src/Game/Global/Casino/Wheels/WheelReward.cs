using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Casino.Wheels;

public enum WheelKind { Casino, Street }

/// <summary>A prize of a wheel of fortune. It is shown with the picture of its item.</summary>
[Database("wheels", "WheelHardReward", LacksSome = true)]
public class WheelReward : ContentInfo
{
    public required WheelKind Wheel { get; init; }
    public required Reward Reward { get; init; }

    /// <summary>Rarity: the higher, the rarer.</summary>
    [MinMaxRange(0, 1)]
    public float ChanceRate { get; init; }

    /// <summary>Whether it can be won again by a player who owns it.</summary>
    public bool Consumable { get; init; } = true;

    /// <summary>Additional rounds with a ranged weapon.</summary>
    public int AmmoCount { get; init; }

    /// <summary>Given in place of a second copy, where a prize that is owned only once is doubled.</summary>
    public Reward DoubleReward { get; init; }
}

/// <summary>A guaranteed one-time prize: a wheel gives these in their order before it draws any other.</summary>
public sealed class WheelHardReward : WheelReward
{
    public string RewardID => GetName();
}
