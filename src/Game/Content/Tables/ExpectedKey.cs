namespace Halyard.Game.Content.Tables;

/// <summary>A reference to check: there must be a record of that class, or an entry in one of the key lists.</summary>
internal readonly record struct ExpectedKey(Table Table, int Line, string Name, Type? Record, IReadOnlyList<string> Lists);
