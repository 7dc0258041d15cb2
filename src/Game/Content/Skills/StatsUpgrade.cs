namespace Halyard.Game.Content;

/// <summary>Adds to what the curve of a stat is asked with.</summary>
public readonly record struct StatsUpgrade(Key<StatTypeInfo> StatName, float Modifier);
