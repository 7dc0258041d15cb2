using System.Collections;
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Preference;

/// <summary>What a value is at this moment, so that another thread can write it down while its owner goes on changing it.</summary>
internal readonly struct Snapshot
{
    private readonly object? value;
    private readonly string? text;

    public Snapshot(object? value, IJSONSerializer serializer)
    {
        // Copying is much faster than writing, but it only helps where nothing changeable lies in the collection.
        if (value is string or ValueType or null) this.value = value;
        else if (!HoldsPlainValues(value.GetType())) text = serializer.Serialize(value);
        else this.value = value is Array array ? array.Clone() : Activator.CreateInstance(value.GetType(), value);
    }

    public string ToJson(IJSONSerializer serializer) => text ?? serializer.Serialize(value);

    private static bool HoldsPlainValues(Type type)
    {
        if (type.IsArray) return IsPlain(type.GetElementType()!);
        return type.IsAssignableTo(typeof(IEnumerable)) && type.IsGenericType && Array.TrueForAll(type.GetGenericArguments(), IsPlain);
    }

    private static bool IsPlain(Type type) => type.IsValueType || type == typeof(string);
}
