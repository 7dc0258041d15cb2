using System.Collections.Concurrent;
using System.Reflection;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Saving;

/// <summary>Serialises to JSON. An object carries its type beside its fields; any other value is wrapped: {"$content":5,"$type":"int"}.</summary>
[Singleton]
public sealed class JSONSerializer(Assembly savedClasses) : Component, IJSONSerializer
{
    private const string TypeKey = "$type";
    private const string ContentKey = "$content";

    // Saved games are no web pages: quotes and letters of all languages stay readable.
    private static readonly JsonSerializerOptions Options = new() { IncludeFields = true, Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    // Thousands of classes are searched for the few that are saved, once for all worlds and while the rest of the game is put together.
    private static readonly ConcurrentDictionary<Assembly, Lazy<Task<SavedTypes>>> Known = new();

    private readonly Task<SavedTypes> types = Known.GetOrAdd(savedClasses, static classes => new(() => Task.Run(() => new SavedTypes(classes)))).Value;

    public JSONSerializer() : this(typeof(JSONSerializer).Assembly) { }

    public string Serialize(object? obj)
    {
        if (obj == null) return "null";
        string type = types.Result.NameOf(obj.GetType());
        var json = JsonSerializer.SerializeToNode(obj, obj.GetType(), Options);
        if (json is JsonObject fields) fields.Add(TypeKey, type);
        else json = new JsonObject { [ContentKey] = json, [TypeKey] = type };
        return json.ToJsonString(Options);
    }

    public void Prepare(Type type) => JsonSerializer.SerializeToNode(null, type, Options);

    public object? Deserialize(string str) => Deserialize<object>(str);

    public T? Deserialize<T>(string str)
    {
        var json = JsonNode.Parse(str);
        var type = typeof(T);
        if (json is JsonObject fields && fields.Remove(TypeKey, out var name))
        {
            if (types.Result.Find(name!.GetValue<string>()) is { } recorded && recorded.IsAssignableTo(type)) type = recorded;
            if (fields.Remove(ContentKey, out var content)) json = content;
        }
        if (json != null && type == typeof(object)) throw new JsonException($"The text has no type that may be created: {str}");
        return (T?)json.Deserialize(type, Options);
    }
}
