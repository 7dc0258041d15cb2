namespace Halyard.Game.Content.Tables;

/// <summary>Where the records of one kind come from.</summary>
/// <param name="Table">The file in content/records, without its ending. Until it exists, the key list alone makes plain records.</param>
/// <param name="Record">The class of its lines.</param>
/// <param name="KeyList">The list that holds the records' names.</param>
internal sealed record DatabasePlan(string Table, Type Record, string KeyList);
