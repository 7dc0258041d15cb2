using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Loading;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Map.Screen;

/// <summary>Connects a mission's input channels to the map screen, which outlives the mission: its key, scroll and zoom.</summary>
[Singleton]
public sealed class MapKeys : Component, IPostResolved
{
    [Inject] private IInputManager inputManager = null!;
    [Inject] private IMapManager mapManager = null!;
    [Inject] private MapView mapView = null!;
    [Inject] private ICommonGameView commonGameView = null!;
    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ILoadingUIController loadingUIController = null!;

    private Vector2 scroll;
    private float zoom;

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.HorizontalScrollMap, value => scroll.X = value, callWithLastInput: false);
        inputManager.SubscribeToInputEvent(InputType.VerticalScrollMap, value => scroll.Y = value, callWithLastInput: false);
        inputManager.SubscribeToInputEvent(InputType.MapZoom, value => zoom = value, callWithLastInput: false);
        inputManager.SubscribeToInputEvent(InputType.Map, value =>
        {
            if (value <= 0) return;
            if (mapView.HasFocus) mapView.Leave();
            else if (commonGameView.IsActive() && !loadingUIController.IsOpened) canvasManager.OpenGlobalView(GlobalView.Map);
        }, callWithLastInput: false);
    }

    /// <summary>Moves the map with the keys; while the focus is on a panel, they move between its buttons.</summary>
    protected override void OnFrame()
    {
        var camera = mapManager.Chart.Camera;
        (camera.ScrollInput, camera.ZoomInput) = (mapView.TakesDirections ? scroll : Vector2.Zero, zoom);
    }
}
