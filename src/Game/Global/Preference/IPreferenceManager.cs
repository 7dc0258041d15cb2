using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>
/// Remembers everything that outlives the program, by key. Reading and saving touch memory only; the disk follows in the background.
/// </summary>
public interface IPreferenceManager : IBean
{
    /// <summary>Whoever changes an object that was loaded from here has to save it again.</summary>
    void SaveValue<T>(string key, T value);

    /// <summary>A value that is missing is saved as the default.</summary>
    T LoadValue<T>(string key, T defaultValue);

    /// <summary>Brings all changes to the disk now instead of within half a minute: after purchases and whenever the player turns away.</summary>
    void EmergencySave();

    /// <summary>The same, but waits for the disk. False where it did not take them.</summary>
    bool FinishSaving();
}
