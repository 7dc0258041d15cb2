using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;
using Halyard.Engine.Maths;

namespace Halyard.Game.Content.Tables;

/// <summary>Reflection data of a class of records, to fill its properties from the columns of the same name.</summary>
internal sealed class RecordClass
{
    // Classes never change while the program runs.
    private static readonly ConcurrentDictionary<Type, RecordClass> Known = new();

    private readonly List<PropertyInfo> properties = [];

    /// <summary>The property of each column, and the group that it belongs to, if any.</summary>
    private readonly Dictionary<string, (PropertyInfo? Group, PropertyInfo Property)> columns = new(StringComparer.OrdinalIgnoreCase);

    private readonly List<string> required = [];

    /// <summary>What stands in required properties until they are read, so that the check goes on where a cell is wrong.</summary>
    private readonly List<(PropertyInfo Property, object Value)> blanks = [];

    private RecordClass(Type type)
    {
        Type = type;
        foreach (var property in type.GetProperties())
        {
            if (!property.CanWrite) continue;
            properties.Add(property);
            if (property.IsDefined(typeof(ColumnsAttribute)))
            {
                foreach (var member in property.PropertyType.GetProperties())
                    if (member.CanWrite) columns.Add(member.Name, (property, member));
                continue;
            }
            columns.Add(property.Name, (null, property));
            if (!property.IsDefined(typeof(RequiredMemberAttribute))) continue;
            required.Add(property.Name);
            if (BlankOf(property.PropertyType) is { } blank) blanks.Add((property, blank));
        }
    }

    public Type Type { get; }

    public static RecordClass Of(Type type) => Known.GetOrAdd(type, static type => new(type));

    public ContentInfo Create()
    {
        var record = (ContentInfo)Activator.CreateInstance(Type)!;
        foreach (var (property, value) in blanks) property.SetValue(record, value);
        return record;
    }

    /// <summary>Sets a property from a cell. An empty text leaves the default.</summary>
    public void Set(ContentInfo record, string field, string text, CellPlace place)
    {
        if (!columns.TryGetValue(field, out var column))
        {
            // A column of the special kinds in the same table.
            if (text == "") return;
            // Told once for a column, and not for each of its cells.
            place.Table.Faults.Add(place.Table.Columns.Contains(field) ? 1 : place.Line, $"{Type.Name} has no {field}.");
            return;
        }
        var (group, property) = column;
        if (text == "")
        {
            if (required.Contains(property.Name)) place.Table.Faults.Add(place.Line, $"{record} needs a {field}.");
            return;
        }
        try
        {
            property.SetValue(group == null ? record : group.GetValue(record), CellReader.Read(property.PropertyType, text, place with { Rules = property }));
        }
        catch (FormatException error)
        {
            place.Table.Faults.Add(place.Line, $"{field}: {error.Message}");
        }
    }

    private static object? BlankOf(Type type)
        => type == typeof(string) ? "" : type == typeof(Curve) ? Curve.Lines([(0, 0)]) : type.IsArray ? Array.CreateInstance(type.GetElementType()!, 0) : null;

    /// <summary>The required properties without a column.</summary>
    public IEnumerable<string> MissingIn(IReadOnlyList<string> columns)
        => required.Where(name => !columns.Contains(name, StringComparer.OrdinalIgnoreCase));

    /// <summary>Copies all properties of a newer record, so that whoever holds the old one sees the change.</summary>
    public void Copy(ContentInfo from, ContentInfo to)
    {
        foreach (var property in properties) property.SetValue(to, property.GetValue(from));
    }
}
