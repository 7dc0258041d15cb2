/*
 * Wraps one JSON object and turns its fields into the types that quest records need. Readers of
 * required fields go through Get and those of optional ones through Find; private converters then
 * check the value and build the result. A bad name or choice is noted as a fault and still yields
 * a value, so one pass can collect several mistakes. Without a QuestNames, names and records are
 * not looked up at all.
 */
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using Halyard.Engine.Content;
using Halyard.Game.Content;

namespace Halyard.Game.Global.Quests.Records;

/// <summary>
/// Reads an object in the file of a quest or lesson, and validates it for the content check, with file and line, so a task that reads its fields here
/// needs no check of its own. A field without a default is required.
/// </summary>
public sealed class QuestData(DataValue value, QuestNames? names = null)
{
    /// <summary>More would hang the game.</summary>
    private const int MostThings = 1000;

    public DataValue Value => value;

    public QuestNames? Names => names;

    public bool Has(string field) => value.Find(field) != null;

    public float Number(string field) => value.Get(field).Number();

    public float Number(string field, float otherwise) => value.Number(field, otherwise);

    /// <summary>Metres or seconds within which something has to be done. Below 1, nobody could.</summary>
    public float Span(string field, float? otherwise = null)
    {
        // Only a field with a default may be absent. The default is returned as it is, without the
        // check for 1.
        if ((otherwise == null ? value.Get(field) : value.Find(field)) is not { } given) return otherwise!.Value;
        float span = given.Number();
        // A value that is no number gets no message about its range. A span of 0.5 is faulted but
        // still returned.
        if (given.IsNumber && span < 1) given.Fault("Here should be a number from 1.");
        return span;
    }

    /// <summary>A count of people, things or rounds.</summary>
    public int Whole(string field, int otherwise = 0) => value.Find(field)?.Whole(MostThings) ?? otherwise;

    /// <summary>Points, experience or money.</summary>
    public int Amount(string field, int otherwise = 0) => value.Find(field)?.Whole(Reward.Most) ?? otherwise;

    public bool Flag(string field, bool otherwise = false) => value.Flag(field, otherwise);

    public Vector3 Vector(string field) => value.Find(field)?.Vector() ?? default;

    public string Name(string field, NameKind kind) => NameOf(value.Get(field), kind);

    /// <summary>
    /// The default is not checked against the known names, only a name that is written in the file.
    /// </summary>
    [return: NotNullIfNotNull(nameof(otherwise))]
    public string? Name(string field, NameKind kind, string? otherwise) => value.Find(field) is { } name ? NameOf(name, kind) : otherwise;

    public string[] NameList(string field, NameKind kind) => Each(field, name => NameOf(name, kind));

    public Key<T> Key<T>(string field) where T : class, IInfo => KeyOf<T>(value.Get(field));

    public Key<T>[] Keys<T>(string field) where T : class, IInfo => Each(field, KeyOf<T>);

    public T Choice<T>(string field, T otherwise) where T : struct, Enum => value.Find(field) is { } word ? ChoiceOf<T>(word) : otherwise;

    public T[] Choices<T>(string field) where T : struct, Enum => Each(field, ChoiceOf<T>);

    public QuestPoint Point(string field) => PointOf(value.Get(field));

    public QuestPoint? FindPoint(string field) => value.Find(field) is { } point ? PointOf(point) : null;

    public QuestPoint[] Points(string field) => Each(field, PointOf);

    /// <summary>
    /// The part shares the same names, so nested objects are checked like the outer one.
    /// </summary>
    public QuestData? Find(string field) => value.Find(field) is { } part ? new(part, names) : null;

    /// <summary>A list without which nothing goes.</summary>
    public T[] Some<T>(string field, Func<QuestData, T> read)
    {
        // Get is used here because List goes through Find, which treats a missing field like an
        // empty list.
        if (value.Get(field) is { IsList: true, Items.Count: 0 } list) list.Fault($"\"{field}\" is empty.");
        return List(field, read);
    }

    public T[] List<T>(string field, Func<QuestData, T> read) => Each(field, item => read(new(item, names)));

    /// <summary>Reads an object with record names and counts.</summary>
    public Reward[] Rewards(string field) => [.. (value.Find(field)?.Fields ?? []).Select(line =>
    {
        // The record's name is the field's own name and not a value, so it is wrapped with Named
        // to let a fault point at its entry.
        names?.CheckRecord<IInfo>(line.Value.Named(line.Name));
        return new Reward(new(line.Name), line.Value.Whole(Reward.Most));
    })];

    private static T ChoiceOf<T>(DataValue word) where T : struct, Enum
    {
        // IsDefined accepts only the exact name of a member, case included. Parse alone would also
        // take numerals such as "2". A wrong word gives the enum's zero value, not the default
        // that the caller passed to Choice.
        if (Enum.IsDefined(typeof(T), word.Text())) return Enum.Parse<T>(word.Text());
        word.Fault($"\"{word.Text()}\" is no {typeof(T).Name}.");
        return default;
    }

    /// <summary>
    /// Builds the array at once, so faults are noted during the call and not when somebody first
    /// walks through the result. A missing field gives an empty array.
    /// </summary>
    private T[] Each<T>(string field, Func<DataValue, T> read) => [.. (value.Find(field)?.Items ?? []).Select(read)];

    private string NameOf(DataValue name, NameKind kind)
    {
        names?.Check(name, kind);
        return name.Text();
    }

    private Key<T> KeyOf<T>(DataValue name) where T : class, IInfo
    {
        names?.CheckRecord<T>(name);
        return new(name.Text());
    }

    /// <summary>
    /// Takes three forms: a text is the name of a place, with no offset; an object may set each
    /// field; anything else is read as a vector from the location's origin, since its place is
    /// null.
    /// </summary>
    private QuestPoint PointOf(DataValue point)
    {
        if (point.IsText) return new(NameOf(point, NameKind.Place));
        if (!point.IsObject) return new(null, point.Vector());
        var data = new QuestData(point, names);
        return new(data.Name("place", NameKind.Place, null), data.Vector("offset"), data.Number("turn", 0), data.Flag("exact"))
        {
            IsSource = data.Flag("source"), IsLentVehicle = data.Flag("lentVehicle"), Slope = data.Number("slope", 0),
        };
    }
}
