using Halyard.Engine.Preferences;

namespace Halyard.Game.Global.Consent;

/// <summary>Reads and writes flags in the engine's plain store, as 1 and 0.</summary>
public static class PrivacyPolicyPrefs
{
    public static bool GetBool(this PreferenceStore store, string key) => store.GetInteger(key) == 1;

    /// <summary>Saves a flag and writes it to the disk at once: nobody should be asked twice.</summary>
    public static void SetBool(this PreferenceStore store, string key, bool value)
    {
        store.SetInteger(key, value ? 1 : 0);
        store.Flush();
    }
}
