/*
 * Keeps settings by key; ForgetfulPreferences holds them in a dictionary in memory only, so
 * EmergencySave has nothing to write.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.StandIns;

public interface IPreferenceManager : IBean
{
    void SaveValue<T>(string key, T value);

    T LoadValue<T>(string key, T defaultValue);

    void EmergencySave();
}

/// <summary>Remembers values until the program ends. There is no tutorial yet, so it counts as passed.</summary>
public sealed class ForgetfulPreferences : Component, IPreferenceManager
{
    private readonly Dictionary<string, object?> values = new() { ["TutorialIsPassedKey"] = true };

    public void SaveValue<T>(string key, T value) => values[key] = value;

    /// <summary>
    /// A missing value, a null or one of another type is replaced by the default, so even a read
    /// can change the dictionary.
    /// </summary>
    public T LoadValue<T>(string key, T defaultValue)
    {
        if (values.TryGetValue(key, out object? value) && value is T known) return known;
        SaveValue(key, defaultValue);
        return defaultValue;
    }

    public void EmergencySave() { }
}
