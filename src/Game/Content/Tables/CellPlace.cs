using System.Reflection;
using System.Runtime.CompilerServices;

namespace Halyard.Game.Content.Tables;

/// <summary>The location of a cell and the rules for its value.</summary>
/// <param name="Rules">The property or parameter that gets the value; its attributes say what it may be.</param>
internal readonly record struct CellPlace(Table Table, int Line, ICustomAttributeProvider Rules, List<ExpectedKey> Expected)
{
    /// <summary>Limits of a number that declares none: it is no price, and nothing else in the game comes near.</summary>
    private static readonly MinMaxRangeAttribute Usual = new(-100_000, 100_000);

    /// <summary>Validates a number against its <see cref="MinMaxRangeAttribute"/>.</summary>
    public float InRange(float value)
    {
        var limits = Rule<MinMaxRangeAttribute>() ?? Usual;
        if (value >= limits.Min && value <= limits.Max) return value;
        throw new FormatException($"{value} is not from {limits.Min} to {limits.Max}.");
    }

    /// <summary>Queues a check that the text is in its key lists, for when all keys are known.</summary>
    public string Listed(string text)
    {
        if (Rule<SelectiveStringAttribute>() is { } rule) Expected.Add(new(Table, Line, text, null, rule.ValidTagsContainerName));
        return text;
    }

    /// <summary>Queues a check that the record exists, for when all of them are read.</summary>
    public void Expect(Type record, string name) => Expected.Add(new(Table, Line, name, record, []));

    private T? Rule<T>() where T : Attribute
        => Known<T>.Rules.GetValue(Rules, static place => new(place.GetCustomAttributes(typeof(T), false) is [T rule, ..] ? rule : null)).Value;

    /// <summary>PERF: the runtime reads attributes anew whenever it is asked, here for every cell of all tables.</summary>
    private static class Known<T> where T : Attribute
    {
        public static readonly ConditionalWeakTable<ICustomAttributeProvider, StrongBox<T?>> Rules = [];
    }
}
