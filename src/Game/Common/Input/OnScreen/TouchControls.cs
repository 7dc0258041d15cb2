/*
 * Builds the touch layout once, in AddTo, and then shows or hides it as a whole. The component
 * sits on the screen object rather than on the controls that it switches, so hiding them leaves
 * its own object active. Each frame it compares the last used device with touch.
 */
using Halyard.Engine.Input;
using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Global.Interface.Look;

namespace Halyard.Game.Common.Input.OnScreen;

/// <summary>What fingers need on foot: a stick on the left, the view on the right, and the buttons on it. It is there while fingers play.</summary>
public sealed class TouchControls : Component
{
    private readonly SceneObject controls;

    private TouchControls(SceneObject controls) => this.controls = controls;

    public static void AddTo(SceneObject screen)
    {
        var controls = screen.AddArea("Touch").Fill().Object;

        var pad = controls.AddArea("View");
        // Anchors from 0.4 to 1 give the view the right 60 percent of the width, at full height.
        pad.AnchorMin = new(0.4f, 0);
        pad.AnchorMax = new(1, 1);
        pad.Size = default;
        var view = pad.Object.Add(new InputTouchPad { Sensitivity = 7 });

        var stick = controls.AddArea("Stick").Place(Spot.LowerLeft, 90, 150, 260, 260).Object;
        stick.Add(new TouchButtonLook());
        // Made before the joystick, which takes it as its Thumb.
        var thumb = stick.AddArea("Thumb").Place(Spot.Middle, 0, 0, 110, 110);
        thumb.Object.Add(new TouchButtonLook());
        stick.Add(new InputJoyStick { Thumb = thumb });

        // Takes the view pad as well, so the pad has to exist by now.
        Add(new InputShootButton { Type = InputType.Shoot, TouchPad = view }, "pistol", 60, 240, 170);
        Add(new InputButton { Type = InputType.Jump }, "up", 250, 150, 130);
        Add(new InputButton { Type = InputType.Aim }, "target", 260, 310, 110);
        Add(new InputButton { Type = InputType.Sprint }, "stamina", 400, 150, 110);
        Add(new InputButton { Type = InputType.Interact }, "car", 80, 440, 110);
        Add(new InputButton { Type = InputType.ChangeWeapon }, "next", 220, 450, 90);
        // Stays hidden until OnFrame finds that touch was used last.
        controls.IsActive = false;
        screen.Add(new TouchControls(controls));

        // Names the area after the command and gives its look the same button instance.
        void Add(InputButton button, string icon, float right, float above, float size)
        {
            var area = controls.AddArea(button.Type.ToString()).Place(Spot.LowerRight, right, above, size, size).Object;
            area.Add(button);
            area.Add(new TouchButtonLook { Icon = icon, Button = button });
        }
    }

    protected override void OnFrame() => controls.IsActive = World.Input.LastDevice == Device.Touch;
}
