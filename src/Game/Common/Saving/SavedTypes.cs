/*
 * Translates between types and the short names written into saved games. The constructor collects
 * the marked types of an assembly in one table and inverts it into the other; neither changes
 * afterwards. NameOf and Find recurse through arrays and generics, so both must keep to the same
 * notation. A type without a name makes NameOf throw, whereas Find answers null.
 */
using System.Reflection;

namespace Halyard.Game.Common.Saving;

/// <summary>
/// The allow list of types in saved games, by name: simple ones, classes with <see cref="SavedAsAttribute"/>, and "int[]", "list&lt;int&gt;",
/// "set&lt;text&gt;" or "map&lt;text,int&gt;" of them.
/// </summary>
public sealed class SavedTypes
{
    private static readonly (string Name, Type Type)[] Generics =
        [("list", typeof(List<>)), ("set", typeof(HashSet<>)), ("map", typeof(Dictionary<,>))];

    private readonly Dictionary<string, Type> types = new()
    {
        ["bool"] = typeof(bool), ["int"] = typeof(int), ["long"] = typeof(long), ["float"] = typeof(float), ["double"] = typeof(double),
        ["text"] = typeof(string), ["time"] = typeof(DateTime),
    };

    private readonly Dictionary<Type, string> names;

    public SavedTypes(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (type.GetCustomAttribute<SavedAsAttribute>() is { } saved) types.Add(saved.Name, type);
        // Throws if one type is listed under two names, just as Add does above if two types share
        // a name.
        names = types.ToDictionary(pair => pair.Value, pair => pair.Key);
    }

    public string NameOf(Type type)
    {
        if (names.TryGetValue(type, out string? name)) return name;
        if (type.IsArray) return NameOf(type.GetElementType()!) + "[]";
        if (type.IsGenericType)
            foreach (var generic in Generics)
                if (type.GetGenericTypeDefinition() == generic.Type)
                    return $"{generic.Name}<{string.Join(',', type.GetGenericArguments().Select(NameOf))}>";
        throw new ArgumentException($"{type.FullName} can't be saved: it has no [SavedAs] name.", nameof(type));
    }

    /// <summary>The type of a name; null if it is not allowed.</summary>
    public Type? Find(string name)
    {
        if (types.TryGetValue(name, out var type)) return type;
        // Strips one pair per call: "int[][]" leads to "int[]" and then "int", and each return
        // adds an array level.
        if (name.EndsWith("[]", StringComparison.Ordinal)) return Find(name[..^2])?.MakeArrayType();
        foreach (var generic in Generics)
        {
            if (!name.StartsWith(generic.Name + "<", StringComparison.Ordinal) || !name.EndsWith('>')) continue;
            var arguments = Split(name[(generic.Name.Length + 1)..^1]).Select(Find).ToArray();
            // One argument that is not allowed rejects the whole name, and so does a wrong number:
            // "map<int>" has one where two are needed.
            bool fits = arguments.Length == generic.Type.GetGenericArguments().Length && !arguments.Contains(null);
            return fits ? generic.Type.MakeGenericType(arguments!) : null;
        }
        return null;
    }

    /// <summary>Splits at commas outside of brackets.</summary>
    private static List<string> Split(string arguments)
    {
        var parts = new List<string>();
        int depth = 0, start = 0;
        for (int i = 0; i < arguments.Length; i++)
        {
            if (arguments[i] == '<') depth++;
            if (arguments[i] == '>') depth--;
            // Only commas at depth 0 separate: "text,map<int,bool>" gives "text" and
            // "map<int,bool>", since the second comma is met at depth 1.
            if (arguments[i] != ',' || depth > 0) continue;
            parts.Add(arguments[start..i]);
            start = i + 1;
        }
        parts.Add(arguments[start..]);
        return parts;
    }
}
