using Halyard.Game.Bindora;

namespace Halyard.Game.Common.Saving;

/// <summary>Serialises values together with their type. Any thread may use it.</summary>
public interface IJSONSerializer : IBean
{
    string Serialize(object? obj);

    /// <summary>Gets ready to serialise a class, since its first value takes longer than a frame has.</summary>
    void Prepare(Type type);

    /// <summary>Restores a value with its saved type.</summary>
    /// <exception cref="System.Text.Json.JsonException">The text is damaged or has a type that may not be created.</exception>
    object? Deserialize(string str);

    /// <summary>Restores a value of a known type.</summary>
    T? Deserialize<T>(string str);
}
