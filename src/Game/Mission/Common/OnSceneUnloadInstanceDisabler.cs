using Halyard.Engine.Objects;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Mission.Common;

/// <summary>A mission lives on for some frames after its end was told. This keeps one object from working in them.</summary>
public sealed class OnSceneUnloadInstanceDisabler
{
    public OnSceneUnloadInstanceDisabler(SceneObject instance, ILoadSceneManager loadSceneManager)
        => loadSceneManager.AddListener<BeforeUnloadSceneEvent>(leaving =>
        {
            if (leaving.SceneContainer.SceneType == SceneType.Mission && instance.IsAlive) instance.IsActive = false;
        }, EventContextType.Scene);
}
