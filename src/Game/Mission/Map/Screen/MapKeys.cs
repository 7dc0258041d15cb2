using System.Numerics;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Dialogs;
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
    [Inject] private IBlackScreenView blackScreenView = null!;

    private Vector2 scroll;
    private float zoom;

    /// <summary>Whether its key was pressed on the black screen after a quest: the map opens as soon as that is gone.</summary>
    private bool isAwaited;

    public void PostResolved()
    {
        inputManager.SubscribeToInputEvent(InputType.HorizontalScrollMap, value => scroll.X = value, callWithLastInput: false);
        inputManager.SubscribeToInputEvent(InputType.VerticalScrollMap, value => scroll.Y = value, callWithLastInput: false);
        inputManager.SubscribeToInputEvent(InputType.MapZoom, value => zoom = value, callWithLastInput: false);
        inputManager.SubscribeToInputEvent(InputType.Map, value =>
        {
            if (value <= 0) return;
            if (mapView.HasFocus) mapView.Leave();
            else Open();
        }, callWithLastInput: false);
    }

    /// <summary>Moves the map with the keys; while the focus is on a panel, they move between its buttons.</summary>
    protected override void OnFrame()
    {
        var camera = mapManager.Chart.Camera;
        (camera.ScrollInput, camera.ZoomInput) = (mapView.TakesDirections ? scroll : Vector2.Zero, zoom);
        if (blackScreenView.IsActive())
            isAwaited |= World.Input.Bindings.Find(nameof(InputType.Map), World.Input.Situation)?.WasPressed(World.Input) == true;
        else if (isAwaited)
        {
            isAwaited = false;
            Open();
        }
    }

    private void Open()
    {
        if (commonGameView.IsActive() && !loadingUIController.IsOpened) canvasManager.OpenGlobalView(GlobalView.Map);
    }
}
