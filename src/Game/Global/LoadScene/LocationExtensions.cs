using Halyard.Engine.Scenes;
using Halyard.Game.Common.Events;

namespace Halyard.Game.Global.LoadScene;

public static class LocationExtensions
{
    /// <summary>Calls a service of a mission each time when a location has been loaded, with its scene.</summary>
    public static void OnLocation(this ILoadSceneManager loadSceneManager, Action<Scene> take) => loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
    {
        if (loaded.SceneContainer.SceneType != SceneType.Location) return;
        take(loaded.Scene!);
        loaded.Scene!.World.Interlude.Offer();
    }, EventContextType.Scene);
}
