namespace Halyard.Game.Global.Preference;

public static class InstallationId
{
    private const string Key = "InstallationId";

    /// <summary>A random id, which tells one installation from another and nothing about the machine.</summary>
    public static string GetInstallationId(this IPreferenceManager preferenceManager)
    {
        string known = preferenceManager.LoadValue(Key, "");
        if (known.Length > 0) return known;
        known = Guid.NewGuid().ToString("N")[..12].ToUpperInvariant();
        preferenceManager.SaveValue(Key, known);
        return known;
    }
}
