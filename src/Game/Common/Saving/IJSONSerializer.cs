using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Saving;

/// <summary>Turns values into text that remembers their type, and back. Any thread may use it.</summary>
public interface IJSONSerializer : IBean
{
    string Serialize(object? obj);

    /// <summary>The value with the type that it had.</summary>
    /// <exception cref="System.Text.Json.JsonException">The text is damaged or has a type that may not be created.</exception>
    object? Deserialize(string str);

    /// <summary>The same for a value of a known type.</summary>
    T? Deserialize<T>(string str);
}
