using System.Collections.Concurrent;
using Halyard.Engine.Content;
using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>All content records, read from content/records, with their faults.</summary>
public sealed class Catalogue
{
    /// <summary>First column of tables that add columns to other tables' records: prices for all that is sold, rare fields for a few.</summary>
    private const string ForeignRecord = "record";

    private static readonly SharedContent<Catalogue> Known = new();

    private readonly List<ContentInfo> records = [];
    private readonly ConcurrentDictionary<Type, object> recordsByType = new();
    private readonly Dictionary<string, ContentInfo> indexedDatabase = [];
    private readonly Dictionary<ContentInfo, (Faults File, int Line)> places = [];
    private readonly List<ExpectedKey> expected = [];
    private readonly List<Faults> faults = [];
    private readonly Dictionary<string, Faults> keyFaults = [];

    /// <summary>The reading that this is a copy of: it lives as long as any copy.</summary>
    private readonly Catalogue? original;

    private Catalogue() { }

    private Catalogue(Catalogue original)
    {
        this.original = original;
        Keys = original.Keys;
        foreach (var record in original.records)
        {
            var (file, line) = original.places[record];
            Add(record.Copy(), file, line);
        }
    }

    /// <summary>All records by database, each in the order of its table. Shops and menus show things in this order.</summary>
    public IReadOnlyList<ContentInfo> Records => records;

    public KeyLists Keys { get; } = new();

    public IEnumerable<string> Faults => original?.Faults ?? faults.SelectMany(file => file.All);

    /// <summary>The records for one world. The files are only read if no other world of the program has them.</summary>
    public static Catalogue Of(ContentFolder content)
    {
        string pictures = content.PathOf("pictures");
        // Of pictures only the names count, so the stamps of their folders will do.
        string[] folders = Directory.Exists(pictures) ? [pictures, .. Directory.EnumerateDirectories(pictures, "*", SearchOption.AllDirectories)] : [];
        var known = Known.Get([KeyLists.IconFile(content), .. Files(content, "records", "*.csv"), .. Files(content, "keys", "*.txt"), .. folders], () =>
        {
            var catalogue = Load(content);
            return (catalogue, !catalogue.Faults.Any());
        });
        return known.Faults.Any() ? known : new(known);
    }

    /// <summary>Reads everything anew.</summary>
    public static Catalogue Load(ContentFolder content)
    {
        var catalogue = new Catalogue();
        foreach (string path in Files(content, "keys", "*.txt"))
        {
            var file = catalogue.NewFaults(content, path);
            string list = Path.GetFileNameWithoutExtension(path);
            catalogue.keyFaults.Add(list, file);
            catalogue.Keys.Read(path, list, file);
        }

        catalogue.Keys.ReadIcons(content);

        var tables = new Dictionary<string, Table>();
        foreach (string path in Files(content, "records", "*.csv"))
        {
            string name = Path.GetFileNameWithoutExtension(path);
            tables.Add(name, Table.Read(path, name, catalogue.NewFaults(content, path)));
        }
        foreach (var plan in DatabasePlan.All)
        {
            if (tables.Remove(plan.Table, out var table)) catalogue.AddRecords(plan, table);
            else catalogue.AddPlainRecords(plan);
        }
        foreach (var table in tables.Values) catalogue.AddToRecords(table);
        catalogue.CheckExpectedKeys();
        return catalogue;
    }

    public ContentInfo? Find(string name) => indexedDatabase.GetValueOrDefault(name);

    /// <summary>All records of a class or with an interface, in the order of <see cref="Records"/>.</summary>
    public IReadOnlyList<T> All<T>() => (T[])recordsByType.GetOrAdd(typeof(T), _ => records.OfType<T>().ToArray());

    /// <summary>Reports a fault in another file where its value is not the key of such a record.</summary>
    public void Expect<T>(DataValue key)
    {
        if (key.IsText && Find(key.Text()) is not T) key.Fault($"\"{key.Text()}\" is no {(typeof(T) == typeof(IInfo) ? "record" : typeof(T).Name)}.");
    }

    /// <summary>Reports a fault of a record, with the line where it stands.</summary>
    internal void AddFault(ContentInfo record, string text)
    {
        if (places.TryGetValue(record, out var place)) place.File.Add(place.Line, text);
    }

    /// <summary>Updates the records in use from a newer reading, and adds new ones.</summary>
    internal void TakeOver(Catalogue newer)
    {
        foreach (var record in newer.records)
        {
            if (Find(record.GetName()) is not { } old) Add(record, newer.places[record].File, newer.places[record].Line);
            else if (old.GetType() == record.GetType()) RecordClass.Of(old.GetType()).Copy(record, old);
        }
    }

    private static IEnumerable<string> Files(ContentFolder content, string folder, string pattern)
    {
        string path = content.PathOf(folder);
        return Directory.Exists(path) ? Directory.EnumerateFiles(path, pattern).Order(StringComparer.Ordinal) : [];
    }

    private Faults NewFaults(ContentFolder content, string path)
    {
        var file = new Faults("content/" + Path.GetRelativePath(content.Root, path).Replace('\\', '/'));
        faults.Add(file);
        return file;
    }

    private void AddRecords(DatabasePlan plan, Table table)
    {
        var known = RecordClass.Of(plan.Record);
        foreach (string column in known.MissingIn(table.Columns)) table.Faults.Add(1, $"There is no column {column}.");
        int classColumn = table.Columns.ToList().IndexOf("class");
        foreach (var (line, cells) in table.Rows)
        {
            var recordClass = known;
            if (classColumn >= 0 && cells[classColumn] != "")
            {
                // Special kinds of a record stand beside it in the code.
                var special = plan.Record.Assembly.GetType($"{plan.Record.Namespace}.{cells[classColumn]}");
                if (special?.IsSubclassOf(plan.Record) == true) recordClass = RecordClass.Of(special);
                else table.Faults.Add(line, $"\"{cells[classColumn]}\" is no kind of {plan.Record.Name}.");
            }
            if (recordClass.Type.IsAbstract)
            {
                table.Faults.Add(line, $"{cells[0]} needs a class.");
                continue;
            }
            var record = recordClass.Create();
            record.SetName(cells[0]);
            for (int i = 1; i < cells.Length; i++)
                if (i != classColumn) Set(record, table, line, table.Columns[i], cells[i]);
            foreach (var each in record is IRecordSeries series ? series.GetRecords() : [record])
            {
                Add(each, table.Faults, line);
                Keys.Add(plan.KeyList, each.GetName());
            }
        }
        if (plan.LacksSome) return;
        foreach (string key in Keys[plan.KeyList])
            if (Find(key) == null && !key.Contains("None")) table.Faults.Add(1, $"There is no {key}, which content/keys/{plan.KeyList}.txt names.");
    }

    /// <summary>Creates records that have nothing but a name, so that everything can be looked up before it is authored.</summary>
    private void AddPlainRecords(DatabasePlan plan)
    {
        var keys = Keys[plan.KeyList];
        for (int i = 0; i < keys.Count; i++)
        {
            if (keys[i].Contains("None")) continue;
            var record = RecordClass.Of(plan.Record).Create();
            record.SetName(keys[i]);
            Add(record, keyFaults[plan.KeyList], i + 1);
        }
    }

    private void AddToRecords(Table table)
    {
        if (table.Columns is not [ForeignRecord, ..])
        {
            table.Faults.Add(1, $"Nobody reads this file. If it adds to the records of other tables, name its first column \"{ForeignRecord}\".");
            return;
        }
        bool isByField = table.Columns is [_, "field", "value", ..];
        var known = new Dictionary<string, int>();
        foreach (var (line, cells) in table.Rows)
        {
            string name = isByField ? $"{cells[0]}'s {cells[1]}" : cells[0];
            if (!known.TryAdd(name, line)) table.Faults.Add(line, $"{name} stands in line {known[name]} already.");
            if (Find(cells[0]) is not { } record) table.Faults.Add(line, $"There is no record \"{cells[0]}\".");
            else if (isByField) Set(record, table, line, cells[1], cells[2]);
            else
                for (int i = 1; i < cells.Length; i++) Set(record, table, line, table.Columns[i], cells[i]);
        }
    }

    private void Set(ContentInfo record, Table table, int line, string field, string text)
    {
        if (!field.StartsWith('#')) RecordClass.Of(record.GetType()).Set(record, field, text, new(table, line, record.GetType(), expected));
    }

    private void Add(ContentInfo record, Faults file, int line)
    {
        if (Find(record.GetName()) is { } first)
        {
            var place = places[first];
            file.Add(line, $"\"{record}\" is the name of a {first.GetType().Name} in {place.File.File}({place.Line}) already.");
            return;
        }
        records.Add(record);
        recordsByType.Clear();
        indexedDatabase.Add(record.GetName(), record);
        places.Add(record, (file, line));
    }

    private void CheckExpectedKeys()
    {
        foreach (var (table, line, name, record, lists) in expected)
        {
            // Without any icon, that is told once and not for each name.
            if (lists is [KeyLists.Icons] && Keys[KeyLists.Icons].Count == 0) continue;
            bool isKnown = record != null ? record.IsInstanceOfType(Find(name)) : lists.Any(list => Keys.Has(list, name));
            if (isKnown || name.Contains("None")) continue;
            table.Faults.Add(line, $"\"{name}\" is no {record?.Name ?? "key of " + string.Join(" or ", lists)}.");
        }
        expected.Clear();
    }
}
