/*
 * Finds the classes of records by reflection, once: subclasses of ContentInfo in its own assembly
 * that carry a DatabaseAttribute.
 */
using System.Reflection;

namespace Halyard.Game.Content.Tables;

/// <summary>A class of records with the values of its <see cref="DatabaseAttribute"/>.</summary>
internal sealed record DatabasePlan(string Table, Type Record, string KeyList, bool LacksSome)
{
    /// <summary>
    /// Classes of equal Order follow their metadata tokens, so the sequence does not hang on
    /// GetTypes.
    /// </summary>
    public static IReadOnlyList<DatabasePlan> All { get; } =
    [
        .. from type in typeof(ContentInfo).Assembly.GetTypes()
           where type.IsSubclassOf(typeof(ContentInfo))
           let database = type.GetCustomAttribute<DatabaseAttribute>()
           where database != null
           orderby database.Order, type.MetadataToken
           select new DatabasePlan(database.Table, type, database.KeyList, database.LacksSome),
    ];
}
