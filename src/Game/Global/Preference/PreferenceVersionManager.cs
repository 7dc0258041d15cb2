using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Preference;

/// <summary>
/// Brings an older saved game up to date before anybody reads it. A copy of the old one stays. Each step counts as done as soon as it is,
/// and one that fails leaves nothing half changed; the next start tries it again.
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
                return;
            }
            World.Preferences.Flush();
        }
    }
}
