using Halyard.Engine.Objects;
using Halyard.Engine.Preferences;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Preference.ChangeSets;

namespace Halyard.Game.Global.Preference;

/// <summary>
/// Migrates an older saved game before anybody reads it, and keeps a copy of the old one. A migration and its version are saved together, and one
/// that fails leaves nothing half changed; the next start tries it again. Of a save from a newer version a copy is kept, too: what this one can't read
/// is lost as soon as it saves.
/// </summary>
[Singleton]
[PostResolveDependency(typeof(ISerializationKeyBuilder), typeof(ICryptographyManager))]
public sealed class PreferenceVersionManager : Component, IPreferenceVersionManager, IPostResolved
{
    private const string VersionKey = "version";

    /// <summary>Key of the newer version whose save was copied already. A game of that version removes it.</summary>
    private const string KeptKey = "keptVersion";

    [Inject] private readonly ISerializationKeyBuilder serializationKeyBuilder = null!;

    public void PostResolved()
    {
        string key = serializationKeyBuilder.BuildKey(VersionKey);
        int stored = World.Preferences.GetInteger(key);
        var steps = Object.AllBelow<ChangeSet>().OrderBy(step => step.Version()).ToList();
        KeepNewer(stored, steps.Count == 0 ? stored : steps[^1].Version());
        steps.RemoveAll(step => step.Version() <= stored);
        if (steps.Count == 0) return;
        World.Preferences.KeepCopy($".version{stored}");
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

    private void KeepNewer(int stored, int newest)
    {
        string key = serializationKeyBuilder.BuildKey(KeptKey);
        int kept = World.Preferences.GetInteger(key);
        if (stored <= newest) World.Preferences.Delete(key);
        else if (kept != stored)
        {
            World.Preferences.KeepCopy($".version{stored}");
            World.Preferences.SetInteger(key, stored);
            World.Preferences.Report(ReadTrouble.Newer);
        }
    }
}
