using Halyard.Game.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Global.Casino.Wheels;

public enum WheelKind { Casino, Street }

/// <summary>A prize of a wheel of fortune. It is shown with the picture of its item.</summary>
[Database("wheels", "WheelHardReward")]
public class WheelReward : ContentInfo
{
    public required WheelKind Wheel { get; init; }
    public required Reward Reward { get; init; }

    /// <summary>The higher, the rarer.</summary>
    [MinMaxRange(0, 1)]
    public float ChanceRate { get; init; }

    /// <summary>Can be won again by a player who owns it.</summary>
    public bool Consumable { get; init; } = true;

    /// <summary>Cartridges that come with a ranged weapon, beside those that every new one has.</summary>
    public int AmmoCount { get; init; }

    /// <summary>Given in place of a second copy where something that one owns only once is doubled.</summary>
    public Reward DoubleReward { get; init; }
}

/// <summary>A prize that is certain, once: a wheel gives these in their order before it draws any other.</summary>
public sealed class WheelHardReward : WheelReward
{
    public string RewardID => GetName();
}
