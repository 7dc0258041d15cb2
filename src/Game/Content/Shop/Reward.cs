using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>An amount of something: money, a weapon, rounds.</summary>
public readonly record struct Reward(Key<IInfo> RewardName, [MinMaxRange(0, Reward.Most)] int Count)
{
    public const int Most = 100_000_000;
}
