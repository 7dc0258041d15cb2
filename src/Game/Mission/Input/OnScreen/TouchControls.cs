/*
 * Builds the touch layer for play on foot and lets the game show, hide or relabel single buttons
 * on it. AddTo runs the constructor, which lays an area over the screen and fills it with the view
 * pad, the stick, the menu button and the action buttons. A DeviceSwitch then shows that area
 * while touch is the last used device, and the Toggle methods act on buttons within it.
 */
using System.Numerics;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Canvases;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud;

namespace Halyard.Game.Mission.Input.OnScreen;

/// <summary>
/// What fingers need on foot: a stick on the left, the view everywhere else, and the buttons on it. It is there while fingers play, and
/// buttons that do nothing at the moment are not.
/// </summary>
public sealed class TouchControls : Component, IDefaultUIController, IVehicleInteractUIController
{
    private readonly SceneObject controls;
    private readonly TouchButtonLook interact, parachute, wrapUpParachute;

    [Inject] private ICanvasManager canvasManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private IAimAssistManager aimAssistManager = null!;

    private TouchControls(SceneObject screen)
    {
        controls = screen.AddArea("Touch").Fill().Object;
        var pad = controls.AddArea("View").Fill().Object.Add(new InputTouchPad { Sensitivity = 7, Tapped = TurnTo });
        AddStick();
        AddMenuButton();

        // The fire button shares the view pad, so a finger that starts on it can turn the view
        // while it shoots.
        AddButton(new InputShootButton { Type = InputType.Shoot, TouchPad = pad }, "fist", right: 60, above: 220, size: 170);
        AddButton(new() { Type = InputType.Jump }, "up", right: 260, above: 150, size: 130);
        AddButton(new() { Type = InputType.Sprint }, "stamina", right: 410, above: 150, size: 110);
        AddButton(new() { Type = InputType.Aim }, "target", right: 260, above: 310, size: 110);
        AddButton(new() { Type = InputType.Ability1 }, "kick", right: 395, above: 290, size: 100);
        AddButton(new() { Type = InputType.ChangeWeapon }, "pistol", right: 200, above: 440, size: 100);
        interact = AddButton(new() { Type = InputType.Interact }, "car", right: 60, above: 430, size: 110);
        parachute = AddButton(new() { Type = InputType.Parachute }, "parachute", right: 60, above: 560, size: 110);
        // Lies in the same place as the parachute button. The two toggles don't know of each
        // other, so both shown at once would overlap.
        wrapUpParachute = AddButton(new() { Type = InputType.WrapUpParachute }, "down", right: 60, above: 560, size: 110);
        // The three buttons wait for their Toggle calls, and the whole layer waits for the
        // DeviceSwitch to see a touch.
        controls.IsActive = interact.Object.IsActive = parachute.Object.IsActive = wrapUpParachute.Object.IsActive = false;
        // Sits on the screen and not on the controls, so that hiding them doesn't switch off what
        // has to bring them back.
        screen.Add(new DeviceSwitch { Thing = controls, IsForFingers = true });
    }

    public static void AddTo(SceneObject screen) => screen.Add(new TouchControls(screen));

    public void ToggleParachuteButton(bool isShown) => parachute.Object.IsActive = isShown;

    public void ToggleWrapUpParachuteButton(bool isShown) => wrapUpParachute.Object.IsActive = isShown;

    public void ToggleInteractButton(bool isShown) => interact.Object.IsActive = isShown;

    /// <summary>
    /// Changes only the picture: the button raises Interact whatever it shows. Types not listed get
    /// the restart icon.
    /// </summary>
    public void ChangeInteractButtonType(InteractButtonType type) => interact.Icon = type switch
    {
        InteractButtonType.Car or InteractButtonType.TransformerToCar => "car",
        InteractButtonType.SkateBoard => "next",
        _ => "restart",
    };

    /// <summary>
    /// The pad reports a tap in fractions of the picture, so the camera manager converts it before
    /// the aim assist gets it.
    /// </summary>
    private void TurnTo(Vector2 place) => aimAssistManager.ClickedOnScreen(cameraManager.ViewportToScreenPoint(new(place, 0)));

    private void AddStick()
    {
        var stick = controls.AddArea("Stick").Place(Spot.LowerLeft, 90, 150, 260, 260).Object;
        stick.Add(new TouchButtonLook());
        var thumb = stick.AddArea("Thumb").Place(Spot.Middle, 0, 0, 110, 110);
        thumb.Object.Add(new TouchButtonLook());
        // Channels and range keep their defaults, which are HorizontalMove, VerticalMove and 100
        // reference pixels.
        stick.Add(new InputJoyStick { Thumb = thumb });
    }

    private void AddMenuButton()
    {
        var button = controls.AddArea("Menu").Place(Spot.Upper, 0, 32, 84, 84).Object;
        button.Add(new TouchButtonLook { Icon = "pause" });
        // The lambda reads canvasManager at the tap, because the field is not yet injected while
        // the constructor runs.
        button.Add(new TapButton(() => canvasManager.OpenGlobalView(GlobalView.Menu)));
    }

    private TouchButtonLook AddButton(InputButton button, string icon, float right, float above, float size)
    {
        // The area takes its name from the channel, and the offsets count from the lower right
        // corner.
        var area = controls.AddArea(button.Type.ToString()).Place(Spot.LowerRight, right, above, size, size).Object;
        area.Add(button);
        return area.Add(new TouchButtonLook { Icon = icon, Button = button });
    }
}
