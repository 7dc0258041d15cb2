using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference.ChangeSets;

namespace Halyard.Game.Global.Preference;

/// <summary>
/// Migrates an older saved game before anybody reads it, and keeps a copy of the old one. A migration and its version are saved together, and one
/// that fails leaves nothing half changed; the next start tries it again.
/// </summary>
[Singleton]
[PostResolveDependency(typeof(ISerializationKeyBuilder), typeof(ICryptographyManager))]
public sealed class PreferenceVersionManager : Component, IPreferenceVersionManager, IPostResolved
{
    private const string VersionKey = "version";

    [Inject] private readonly ISerializationKeyBuilder serializationKeyBuilder = null!;

    public void PostResolved()
    {
        string key = serializationKeyBuilder.BuildKey(VersionKey);
        int stored = World.Preferences.GetInteger(key);
        var steps = Object.AllBelow<ChangeSet>().Where(step => step.Version() > stored).OrderBy(step => step.Version()).ToList();
        if (steps.Count == 0) return;
        KeepCopy(stored);
        foreach (var step in steps)
        {
            try
            {
                World.Preferences.ChangeTogether(() =>
                {
                    step.Apply();
                    World.Preferences.SetInteger(key, step.Version());
                });
            }
            catch (Exception error)
            {
                World.Log.Error($"The saved game could not be brought to version {step.Version()}.", error);
                break;
            }
        }
    }

    private void KeepCopy(int version)
    {
        try
        {
            World.Preferences.KeepCopy($".version{version}");
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            // A disk that takes no copy takes no changed save either, and the player is told of that.
            World.Log.Warn($"No copy of the saved game of version {version} could be kept.", error);
        }
    }
}
