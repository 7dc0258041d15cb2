namespace Halyard.Game.Content;

/// <summary>So many of a thing: money, a weapon, rounds.</summary>
public readonly record struct Reward(Key<IInfo> RewardName, int Count);
