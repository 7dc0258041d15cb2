using Halyard.Engine.Objects;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Common;

/// <summary>Disables an object as soon as the end of its mission is announced, since the mission lives on for some frames.</summary>
public sealed class OnSceneUnloadInstanceDisabler
{
    public OnSceneUnloadInstanceDisabler(SceneObject instance, ILoadSceneManager loadSceneManager)
        => loadSceneManager.AddListener<BeforeUnloadSceneEvent>(leaving =>
        {
            if (leaving.SceneContainer.SceneType == SceneType.Mission && instance.IsAlive) instance.IsActive = false;
        }, EventContextType.Scene);
}
