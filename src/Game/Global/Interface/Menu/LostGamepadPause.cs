using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Loading;

namespace Halyard.Game.Global.Interface.Menu;

/// <summary>Opens the menu when the gamepad in use is gone. The player goes on with whatever he takes up next.</summary>
public sealed class LostGamepadPause : Component, IBean
{
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;

    protected override void OnFrame()
    {
        if (!World.Input.HasLostGamepad || loadingUIController.IsOpened) return;
        World.Input.HasLostGamepad = false;
        if (canvasManager.IsSceneView) canvasManager.OpenGlobalView(GlobalView.Menu);
    }
}
