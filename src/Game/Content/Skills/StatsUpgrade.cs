namespace Halyard.Game.Content;

/// <summary>A modifier of a stat, which is added to the argument of the stat's curve.</summary>
public readonly record struct StatsUpgrade(Key<StatTypeInfo> StatName, float Modifier);
