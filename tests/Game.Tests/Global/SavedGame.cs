/*
 * Builds a small world whose one scene holds serialisation, cryptography, versioning and
 * preferences, for tests that save into a folder and open it again. The constructor registers the
 * scene, loads it and runs one frame, and the scene's callback hands out Preferences. A second
 * instance over the same folder works on the file that the first one left there.
 */
using Halyard.Engine;
using Halyard.Engine.Logging;
using Halyard.Engine.Scenes;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Saving;
using Halyard.Game.Global.Preference;
using Halyard.Game.Global.Preference.ChangeSets;

namespace Halyard.Game.Tests.Global;

/// <summary>The part of the game that remembers, over a folder that outlives it.</summary>
internal sealed class SavedGame : IDisposable
{
    private readonly World world;

    public SavedGame(string folder, params ChangeSet[] changeSets) : this(folder, null, changeSets) { }

    /// <param name="folder">Where it is saved.</param>
    /// <param name="cipher">In place of the game's own.</param>
    /// <param name="changeSets">Its migrations.</param>
    public SavedGame(string folder, CipherSettings? cipher, params ChangeSet[] changeSets)
    {
        world = new(preferences: Path.Combine(folder, "preferences.json"));
        world.Scenes.Register(new("Global", scene =>
        {
            var context = scene.AddObject("Context").Add(new GlobalContext());
            var services = scene.AddObject("Services");
            services.Add(new JSONSerializer(typeof(SavedGame).Assembly));
            services.Add(new SerializationKeyBuilder { Prefix = "Test", Postfix = "Keys" });
            // Without a cipher from the test, the settings are read from the world's own content.
            services.Add(new CryptographyManager(cipher ?? CipherSettings.Read(services.World.Content)));
            services.Add(new PreferenceVersionManager());
            foreach (var changeSet in changeSets) services.Add(changeSet);
            Preferences = services.Add(new PreferenceManager());
            context.SingletonBeanPresetObjects.Add(services);
        }));
        world.Scenes.Load("Global", LoadMode.Alone);
        world.Frame(0);
    }

    /// <summary>
    /// Assigned in the scene's callback and not in the constructor's own body, hence the null! to
    /// begin with.
    /// </summary>
    public PreferenceManager Preferences { get; private set; } = null!;
    public World World => world;
    /// <summary>
    /// Each read asks the log again, so a list taken before a step says nothing about that step.
    /// </summary>
    public IEnumerable<LogLine> Complaints => world.Log.Recent().Where(line => line.Severity != Severity.Info);

    /// <summary>The end of a game that nobody killed.</summary>
    public void Dispose()
    {
        // Quitting comes before disposal, so that the game ends the orderly way while its world
        // still exists.
        world.Quit();
        world.Dispose();
    }
}
