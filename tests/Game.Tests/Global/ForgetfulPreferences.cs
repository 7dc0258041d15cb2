/*
 * Keeps preferences in a dictionary so that tests touch no file, with the tutorial already marked
 * as passed.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference;

namespace Halyard.Game.Tests.Global;

/// <summary>Remembers values until the test ends.</summary>
[Singleton]
internal sealed class ForgetfulPreferences : Component, IPreferenceManager
{
    private readonly Dictionary<string, object?> values = new() { ["TutorialIsPassedKey"] = true };

    public void SaveValue<T>(string key, T value) => values[key] = value;

    public T LoadValue<T>(string key, T defaultValue)
    {
        // A value of another type, or null, counts as missing: the default replaces it and is
        // returned.
        if (values.TryGetValue(key, out object? value) && value is T known) return known;
        SaveValue(key, defaultValue);
        return defaultValue;
    }

    public bool FinishSaving() => true;

    public void EmergencySave() { }
}
