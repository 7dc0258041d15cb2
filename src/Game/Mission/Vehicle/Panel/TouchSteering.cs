using Halyard.Engine.Interface;
using Halyard.Engine.Objects;
using Halyard.Game.Common.Input;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Hud.Controls;
using Halyard.Game.Mission.Input.OnScreen;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>The steering controls of touch screens.</summary>
internal static class TouchSteering
{
    public static void AddStick(SceneObject panel, float height, InputType vertical)
    {
        var stick = panel.AddArea("Stick").Place(Spot.LowerLeft, 330, 150, 260, height).Object;
        stick.Add(new TouchButtonLook());
        var thumb = stick.AddArea("Thumb").Place(Spot.Middle, 0, 0, 110, 110);
        thumb.Object.Add(new TouchButtonLook());
        stick.Add(new InputJoyStick { Thumb = thumb, Vertical = vertical });
    }

    public static ShotButton AddButton(SceneObject to, InputType type, float way, string icon, TouchPlace place, KeyLook look = KeyLook.None)
        => ShotButton.AddTo(to, new() { Type = type, Sensitivity = way }, icon, place, look);
}
