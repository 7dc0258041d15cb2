namespace Halyard.Game.Content;

/// <summary>An amount of something: money, a weapon, rounds.</summary>
public readonly record struct Reward(Key<IInfo> RewardName, int Count);
