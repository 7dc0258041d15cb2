/*
 * Turns the text of a cell into a value of the type that a property or constructor parameter has.
 * Read picks a parser by type; lists and values of parts call it again for each piece. The
 * CellPlace that goes along brings the limits for numbers and the queue of keys to look up later.
 * A parser refuses text with a FormatException, which RecordClass.Set turns into a fault at the
 * table's line.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;
using Halyard.Engine.Maths;
using Halyard.Game.Common.Values;

namespace Halyard.Game.Content.Tables;

/// <summary>
/// Parses the text of a cell: "0:1 10:5" is a curve, "1-3" a range, "#E25241" a colour, "a|b" a list, and "a*b" a value of two parts, such as a
/// reward and its number.
/// </summary>
internal static class CellReader
{
    // Types never change while the program runs.
    private static readonly ConcurrentDictionary<Type, ParameterInfo[]> Parts = new();

    /// <exception cref="FormatException">Says in a whole sentence what should stand there.</exception>
    public static object Read(Type type, string text, CellPlace place)
    {
        if (type == typeof(string)) return place.Listed(text);
        if (type == typeof(int)) return Whole(text, place);
        if (type == typeof(float)) return place.InRange(Number(text));
        if (type == typeof(bool)) return bool.TryParse(text, out bool flag) ? flag : throw Wanted("true or false", text);
        if (type.IsEnum) return Choice(type, text);
        if (type == typeof(Curve)) return ReadCurve(text);
        if (type == typeof(RangedFloat)) return Range(text, place) is var (least, most) ? new RangedFloat(least, most) : default;
        if (type == typeof(RangedInt)) return Range(text, place) is var (least, most) ? new RangedInt((int)least, (int)most) : default;
        if (type == typeof(Vector3)) return Triple(text, place);
        if (type == typeof(Vector4)) return Colour(text);
        if (type.IsArray) return ReadList(type.GetElementType()!, text, place);
        // The record may stand in a table that is not read yet, so its name is only queued for a
        // check, while the key is made at once.
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(Key<>))
        {
            place.Expect(type.GetGenericArguments()[0], text);
            return Activator.CreateInstance(type, text)!;
        }
        return ReadParts(type, text, place);
    }

    /// <summary>Parses a value for a property outside the tables. Keys are not checked.</summary>
    public static object Read(PropertyInfo property, string text) => Read(property.PropertyType, text, new(null!, 0, property, []));

    private static int Whole(string text, CellPlace place)
    {
        if (!int.TryParse(text, CultureInfo.InvariantCulture, out int number)) throw Wanted("a whole number", text);
        // Called only for its exception. The int is returned as parsed, since a float holds every
        // whole number exactly only up to 16,777,216.
        place.InRange(number);
        return number;
    }

    /// <summary>
    /// Items keep the rules of the whole property. In "a*b|c*d" the bars are cut first, then
    /// ReadParts cuts each item.
    /// </summary>
    private static Array ReadList(Type type, string text, CellPlace place)
    {
        string[] items = text.Split('|');
        var list = Array.CreateInstance(type, items.Length);
        for (int i = 0; i < items.Length; i++) list.SetValue(Read(type, items[i], place), i);
        return list;
    }

    /// <summary>
    /// Fills the first public constructor in order: for CarSound.Data, "hum*0:0 1:1*0:1 1:2" gives
    /// the name "hum", a volume curve and a pitch curve.
    /// </summary>
    private static object ReadParts(Type type, string text, CellPlace place)
    {
        var parameters = Parts.GetOrAdd(type, static type => type.GetConstructors()[0].GetParameters());
        string[] parts = text.Split('*');
        // Optional parameters come last in C#, so a look at the first one left out is enough.
        if (parts.Length > parameters.Length || (parts.Length < parameters.Length && !parameters[parts.Length].HasDefaultValue))
            throw Wanted(string.Join('*', parameters.Select(parameter => parameter.Name)), text);
        object?[] values = new object?[parameters.Length];
        for (int i = 0; i < parameters.Length; i++)
        {
            var parameter = parameters[i];
            // Limits and key lists come from the parameter itself, not from the property that
            // holds the whole value.
            values[i] = i < parts.Length ? Read(parameter.ParameterType, parts[i], place with { Rules = parameter }) : parameter.DefaultValue;
        }
        return Activator.CreateInstance(type, values)!;
    }

    /// <summary>
    /// Enum.TryParse accepts numbers too, hence the test for a leading digit. Empty text fails the
    /// parse first, so text[0] is not reached.
    /// </summary>
    private static object Choice(Type type, string text)
        => Enum.TryParse(type, text, out object? choice) && !char.IsAsciiDigit(text[0])
            ? choice : throw new FormatException($"\"{text}\" is no {type.Name}. There are: {string.Join(", ", Enum.GetNames(type))}.");

    private static Curve ReadCurve(string text)
    {
        string[] keys = text.Split(' ');
        var points = new (float, float)[keys.Length];
        for (int i = 0; i < keys.Length; i++)
        {
            string[] pair = keys[i].Split(':');
            points[i] = pair.Length == 2 ? (Number(pair[0]), Number(pair[1])) : throw Wanted("a curve like 0:1 10:5", text);
            // Equal keys are refused too, as in "0:1 0:2".
            if (i > 0 && points[i].Item1 <= points[i - 1].Item1) throw Wanted("a curve whose keys go up", text);
        }
        return Curve.Lines(points);
    }

    private static (float, float) Range(string text, CellPlace place)
    {
        // The search starts at 1 to leave a leading minus with its number: "-3-5" is -3 to 5,
        // "-5--2" is -5 to -2, and "4" is 4 to 4.
        int dash = text.IndexOf('-', 1);
        float least = place.InRange(Number(dash < 0 ? text : text[..dash]));
        float most = dash < 0 ? least : place.InRange(Number(text[(dash + 1)..]));
        return least <= most ? (least, most) : throw Wanted("a range from less to more", text);
    }

    private static Vector3 Triple(string text, CellPlace place) => text.Split(' ') is [var x, var y, var z]
        ? new(place.InRange(Number(x)), place.InRange(Number(y)), place.InRange(Number(z))) : throw Wanted("three numbers like 2 1.5 4", text);

    private static Vector4 Colour(string text)
    {
        if (text.Length != 7 || text[0] != '#' || !int.TryParse(text[1..], NumberStyles.HexNumber, null, out int rgb))
            throw Wanted("a colour like #E25241", text);
        // "#E25241" gives 226, 82 and 65, each divided by 255, and full opacity. Six digits leave
        // nothing above red, so it needs no mask.
        return new((rgb >> 16) / 255f, (rgb >> 8 & 255) / 255f, (rgb & 255) / 255f, 1);
    }

    /// <summary>
    /// NaN and infinity parse as floats but are refused here; the points of a curve do not pass
    /// through InRange.
    /// </summary>
    private static float Number(string text)
        => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out float number) && float.IsFinite(number)
            ? number : throw Wanted("a number", text);

    private static FormatException Wanted(string what, string text) => new($"Here should be {what}, not \"{text}\".");
}
