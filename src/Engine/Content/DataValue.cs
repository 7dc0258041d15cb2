using System.Collections.Concurrent;
using System.Numerics;
using System.Text.Json;
using Halyard.Engine.Maths;

namespace Halyard.Engine.Content;

/// <summary>
/// A JSON value of an authored file that knows its line. Reading is strict but never stops: what is missing, misspelt or of the wrong type is added
/// to the <see cref="Faults"/>, and a harmless value takes its place. Comments and trailing commas are allowed.
/// </summary>
public sealed class DataValue
{
    /// <summary>
    /// Bound of all numbers whose reader names no other: no distance, time, angle or strength of the game comes near it, and a slip beyond it could hang
    /// the game.
    /// </summary>
    public const float Largest = 10_000;

    /// <summary>PERF: the lists of all numbers and words, of which the quests keep ten thousands. They stay empty.</summary>
    private static readonly List<(string Name, DataValue Value)> NoFields = [];
    private static readonly List<DataValue> NoItems = [];

    /// <summary>PERF: to ask the runtime's own list of shared texts took a sixth of the reading.</summary>
    private static readonly ConcurrentDictionary<string, string> Names = new();

    private readonly Faults faults;
    private readonly JsonValueKind kind;
    private readonly List<(string Name, DataValue Value)> fields;
    private readonly List<DataValue> items;
    private string text = "";
    private double number;
    private bool wasRead;

    private DataValue(Faults faults, int line, JsonValueKind kind)
    {
        this.faults = faults;
        this.kind = kind;
        Line = line;
        fields = IsObject ? [] : NoFields;
        items = IsList ? [] : NoItems;
    }

    public int Line { get; }

    public bool IsObject => kind == JsonValueKind.Object;

    public bool IsList => kind == JsonValueKind.Array;

    public bool IsText => kind == JsonValueKind.String;

    public bool IsNumber => kind == JsonValueKind.Number;

    public bool IsFlag => kind is JsonValueKind.True or JsonValueKind.False;

    /// <summary>Names and values of an object, in file order. Using this counts as reading all of them.</summary>
    public IReadOnlyList<(string Name, DataValue Value)> Fields
    {
        get
        {
            Expect(IsObject, "an object { }");
            foreach (var (_, value) in fields) value.wasRead = true;
            return fields;
        }
    }

    public IReadOnlyList<DataValue> Items
    {
        get
        {
            Expect(IsList, "a list [ ]");
            return items;
        }
    }

    public static DataValue Read(string path, Faults faults)
    {
        var text = AuthoredText.Read(path, faults);
        return faults.Any && text.IsEmpty ? new(faults, 0, JsonValueKind.Object) : Parse(text, faults);
    }

    public static DataValue Parse(ReadOnlySpan<byte> json, Faults faults)
    {
        if (!AuthoredText.CheckLetters(json, faults)) return new(faults, 1, JsonValueKind.Object);
        var reader = new Utf8JsonReader(json, new JsonReaderOptions { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true });
        var lines = new LineCounter(json);
        try
        {
            reader.Read();
            var value = ParseValue(ref reader, ref lines, faults);
            value.wasRead = true;
            // One bracket too many would cut off the rest of the file: the reader throws if anything follows.
            reader.Read();
            return value;
        }
        catch (JsonException error)
        {
            faults.Add((int)(error.LineNumber ?? 0) + 1, error.Message.Split(" LineNumber")[0]);
            return new(faults, 1, JsonValueKind.Object);
        }
    }

    /// <summary>An optional field.</summary>
    public DataValue? Find(string field)
    {
        Expect(IsObject, "an object { }");
        foreach (var (name, value) in fields)
        {
            if (name != field) continue;
            value.wasRead = true;
            return value;
        }
        return null;
    }

    /// <summary>A required field.</summary>
    public DataValue Get(string field)
    {
        if (Find(field) is { } value) return value;
        if (IsObject) faults.Add(Line, $"\"{field}\" is missing.");
        return new(faults, Line, JsonValueKind.Undefined);
    }

    public string Text() => Expect(IsText, "a text") ? text : "";

    /// <param name="largest">The bound in both directions.</param>
    public float Number(float largest = Largest)
    {
        if (!Expect(IsNumber, "a number")) return 0;
        if (Math.Abs(number) <= largest) return (float)number;
        Fault($"A number here is at most {largest:0}.");
        return 0;
    }

    /// <summary>A whole number from 0 up.</summary>
    public int Whole(int largest = (int)Largest)
    {
        if (!Expect(IsNumber, "a number")) return 0;
        if (number >= 0 && number <= largest && number == Math.Floor(number)) return (int)number;
        Fault($"Here should be a whole number from 0 to {largest}.");
        return 0;
    }

    public bool Flag() => Expect(IsFlag, "true or false") && kind == JsonValueKind.True;

    /// <summary>Reads a list [x, y, z].</summary>
    public Vector3 Vector()
        => Expect(IsList && items.Count == 3, "three numbers [x, y, z]") ? new(items[0].Number(), items[1].Number(), items[2].Number()) : default;

    /// <summary>Reads a list of points [x, y] as a piecewise linear curve.</summary>
    public Curve Curve()
    {
        var points = new (float, float)[Expect(IsList, "a list of points [x, y]") ? items.Count : 0];
        for (int i = 0; i < points.Length; i++)
        {
            if (items[i].Items is [var x, var y]) points[i] = (x.Number(), y.Number());
            else items[i].Fault("A point of a curve is [x, y].");
        }
        return Maths.Curve.Lines(points);
    }

    public string Text(string field, string otherwise) => Find(field)?.Text() ?? otherwise;

    public float Number(string field, float otherwise) => Find(field)?.Number() ?? otherwise;

    public bool Flag(string field, bool otherwise) => Find(field)?.Flag() ?? otherwise;

    /// <summary>A string value on the same line: for checking a field's name as one checks a value.</summary>
    public DataValue Named(string name) => new(faults, Line, JsonValueKind.String) { text = name };

    /// <summary>Marks everything below as read, where one mistake has made it meaningless.</summary>
    public void Ignore()
    {
        wasRead = true;
        foreach (var (_, value) in fields) value.Ignore();
        foreach (var item in items) item.Ignore();
    }

    public void Fault(string text) => faults.Add(Line, text);

    /// <summary>Reports fields that nobody has read: they are misspelt or have no meaning. Call it at the end.</summary>
    public void FaultUnread()
    {
        foreach (var (name, value) in fields)
        {
            if (value.wasRead) value.FaultUnread();
            else value.Fault($"\"{name}\" means nothing here.");
        }
        foreach (var item in items) item.FaultUnread();
    }

    private static DataValue ParseValue(ref Utf8JsonReader reader, ref LineCounter lines, Faults faults)
    {
        var value = new DataValue(faults, lines.LineAt(reader.TokenStartIndex), reader.TokenType switch
        {
            JsonTokenType.StartObject => JsonValueKind.Object,
            JsonTokenType.StartArray => JsonValueKind.Array,
            JsonTokenType.String => JsonValueKind.String,
            JsonTokenType.Number => JsonValueKind.Number,
            JsonTokenType.True => JsonValueKind.True,
            JsonTokenType.False => JsonValueKind.False,
            _ => JsonValueKind.Null,
        });
        if (value.IsText) value.text = reader.GetString()!;
        else if (value.IsNumber) value.number = reader.GetDouble();
        else if (value.IsList)
            while (reader.Read() && reader.TokenType != JsonTokenType.EndArray) value.items.Add(ParseValue(ref reader, ref lines, faults));
        else if (value.IsObject)
            while (reader.Read() && reader.TokenType != JsonTokenType.EndObject) value.AddField(ref reader, ref lines);
        return value;
    }

    private void AddField(ref Utf8JsonReader reader, ref LineCounter lines)
    {
        string name = NameAt(reader);
        reader.Read();
        var value = ParseValue(ref reader, ref lines, faults);
        if (fields.Exists(known => known.Name == name)) value.Fault($"\"{name}\" stands here twice.");
        fields.Add((name, value));
    }

    /// <summary>The name of a field. The same few stand in thousands of places, and share one text.</summary>
    private static string NameAt(in Utf8JsonReader reader)
    {
        Span<char> letters = stackalloc char[64];
        if (reader.ValueSpan.Length > letters.Length) return reader.GetString()!;
        letters = letters[..reader.CopyString(letters)];
        return Names.GetAlternateLookup<ReadOnlySpan<char>>().TryGetValue(letters, out string? known) ? known : Names.GetOrAdd(letters.ToString(), name => name);
    }

    private bool Expect(bool isRight, string wanted)
    {
        // A missing field has been told already.
        if (!isRight && kind != JsonValueKind.Undefined) Fault($"Here should be {wanted}.");
        return isRight;
    }

    /// <summary>Finds line numbers of byte positions, each search continuing from the last.</summary>
    private ref struct LineCounter(ReadOnlySpan<byte> json)
    {
        private readonly ReadOnlySpan<byte> json = json;
        private int counted;
        private int line = 1;

        public int LineAt(long place)
        {
            line += json[counted..(int)place].Count((byte)'\n');
            counted = (int)place;
            return line;
        }
    }
}
