using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>Persistent values by key. Reading and saving only touch memory; a background thread writes them to the disk.</summary>
public interface IPreferenceManager : IBean
{
    /// <summary>Saves a value. Whoever changes an object that was loaded from here has to save it again.</summary>
    void SaveValue<T>(string key, T value);

    /// <summary>Loads a value. A missing one is saved as the default.</summary>
    T LoadValue<T>(string key, T defaultValue);

    /// <summary>
    /// Writes all changes to the disk at the end of this frame instead of within half a minute: after purchases, prizes and finished quests, and
    /// whenever the player turns away. The changes of one frame are written together or not at all.
    /// </summary>
    void EmergencySave();

    /// <summary>Writes all changes and waits for the disk. False if that failed.</summary>
    bool FinishSaving();
}
