using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Events;
using Halyard.Game.Global.Loading;
using Halyard.Game.Global.LoadScene;

namespace Halyard.Game.Global.StandIns;

/// <summary>Lifts the loading screen as soon as there is a place; the hero will do that when he stands in it.</summary>
[Singleton]
public sealed class Arrival : Component, IPostResolved
{
    [Inject] private ILoadSceneManager loadSceneManager = null!;
    [Inject] private ILoadingUIController loadingUiController = null!;

    public void PostResolved() => loadSceneManager.AddListener<LoadSceneEvent>(loaded =>
    {
        if (loaded.SceneContainer.SceneType == SceneType.Location) loadingUiController.CloseLoading();
    }, EventContextType.Scene);
}
