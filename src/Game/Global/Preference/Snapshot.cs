using System.Collections;
using System.Runtime.ExceptionServices;
using Halyard.Game.Common.Saving;

namespace Halyard.Game.Global.Preference;

/// <summary>A copy of a value, so that another thread can serialise it while its owner goes on changing it.</summary>
internal readonly struct Snapshot
{
    private readonly object? value;
    private readonly string? text;
    private readonly ExceptionDispatchInfo? failure;

    public Snapshot(object? value, IJSONSerializer serializer)
    {
        // Copying is much faster than writing, but it only helps where nothing changeable lies in the collection.
        try
        {
            if (value is string or ValueType or null) this.value = value;
            else if (!HoldsPlainValues(value.GetType())) text = serializer.Serialize(value);
            else this.value = value is Array array ? array.Clone() : Activator.CreateInstance(value.GetType(), value);
        }
        catch (Exception error)
        {
            failure = ExceptionDispatchInfo.Capture(error);
        }
    }

    /// <summary>
    /// Copies and serialises an example, so that the code for both is compiled before a value of that type is first saved: for a collection that depends on what it
    /// holds.
    /// </summary>
    public static void Prepare(Type type, IJSONSerializer serializer)
    {
        serializer.Prepare(type);
        if (!type.IsGenericType || type.GetConstructor(Type.EmptyTypes) == null) return;
        object example = Activator.CreateInstance(type)!;
        Type[] held = type.GetGenericArguments();
        if (example is IList list) list.Add(DefaultOf(held[0]));
        else if (example is IDictionary map) map.Add(DefaultOf(held[0]) ?? "", DefaultOf(held[1]));
        else return;
        new Snapshot(example, serializer).ToJson(serializer);
    }

    /// <summary>Serialises the value. One that can't be written fails only here, so that it stops no other from being copied.</summary>
    public string ToJson(IJSONSerializer serializer)
    {
        failure?.Throw();
        return text ?? serializer.Serialize(value);
    }

    private static object? DefaultOf(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    private static bool HoldsPlainValues(Type type)
    {
        if (type.IsArray) return IsPlain(type.GetElementType()!);
        return type.IsAssignableTo(typeof(IEnumerable)) && type.IsGenericType && Array.TrueForAll(type.GetGenericArguments(), IsPlain);
    }

    private static bool IsPlain(Type type) => type.IsValueType || type == typeof(string);
}
