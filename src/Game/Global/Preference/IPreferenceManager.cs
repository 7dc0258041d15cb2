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

    /// <summary>
    /// Brings all changes to the disk with the end of this frame instead of within half a minute: after purchases, prizes and finished quests,
    /// and whenever the player turns away. Changes of one frame arrive together or not at all.
    /// </summary>
    void EmergencySave();

    /// <summary>The same, but waits for the disk. False where it did not take them.</summary>
    bool FinishSaving();
}
