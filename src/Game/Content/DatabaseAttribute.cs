namespace Halyard.Game.Content;

/// <summary>Declares a class as the records of a table. The <see cref="Catalogue"/> finds it by this attribute.</summary>
/// <param name="table">The file in content/records, without its ending. Until it exists, the key list alone makes plain records.</param>
/// <param name="keyList">The list that holds the records' names.</param>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
public sealed class DatabaseAttribute(string table, string keyList) : Attribute
{
    public string Table => table;
    public string KeyList => keyList;

    /// <summary>Sort order where records of several tables stand in one list, as in the shop; lower numbers come first.</summary>
    public int Order { get; init; } = int.MaxValue;

    /// <summary>Whether some keys of the list have no record. Usually all do, since code asks for them by name.</summary>
    public bool LacksSome { get; init; }
}
