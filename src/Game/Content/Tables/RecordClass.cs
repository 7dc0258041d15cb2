using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Halyard.Game.Content.Tables;

/// <summary>Fills the properties of one class of records from the columns of the same name.</summary>
internal sealed class RecordClass
{
    // Classes never change while the program runs.
    private static readonly ConcurrentDictionary<Type, RecordClass> Known = new();

    private readonly Dictionary<string, PropertyInfo> properties = new(StringComparer.OrdinalIgnoreCase);
    private readonly List<string> required = [];

    private RecordClass(Type type)
    {
        Type = type;
        foreach (var property in type.GetProperties())
        {
            if (!property.CanWrite) continue;
            properties.Add(property.Name, property);
            if (property.IsDefined(typeof(RequiredMemberAttribute))) required.Add(property.Name);
        }
    }

    public Type Type { get; }

    public static RecordClass Of(Type type) => Known.GetOrAdd(type, static type => new(type));

    public ContentInfo Create() => (ContentInfo)Activator.CreateInstance(Type)!;

    /// <summary>An empty text leaves the default of the class.</summary>
    public void Set(ContentInfo record, string field, string text, CellPlace place)
    {
        if (!properties.TryGetValue(field, out var property))
        {
            // A column of the special kinds in the same table.
            if (text == "") return;
            // Told once for a column, and not for each of its cells.
            place.Table.Faults.Add(place.Table.Columns.Contains(field) ? 1 : place.Line, $"{Type.Name} has no {field}.");
            return;
        }
        if (text == "")
        {
            if (required.Contains(property.Name)) place.Table.Faults.Add(place.Line, $"{record} needs a {field}.");
            return;
        }
        try
        {
            property.SetValue(record, CellReader.Read(property.PropertyType, text, place with { Rules = property }));
        }
        catch (FormatException error)
        {
            place.Table.Faults.Add(place.Line, $"{field}: {error.Message}");
        }
    }

    /// <summary>Says which properties have to have a column.</summary>
    public IEnumerable<string> MissingIn(IReadOnlyList<string> columns)
        => required.Where(name => !columns.Contains(name, StringComparer.OrdinalIgnoreCase));

    /// <summary>Makes a record the same as a newer one, so that whoever holds it sees the change.</summary>
    public void Copy(ContentInfo from, ContentInfo to)
    {
        foreach (var property in properties.Values) property.SetValue(to, property.GetValue(from));
    }
}
