namespace Halyard.Game.Content.Tables;

/// <summary>Marks a group of values that several kinds of records have. Its properties are columns of their tables like the records' own.</summary>
[AttributeUsage(AttributeTargets.Property)]
public sealed class ColumnsAttribute : Attribute;
