/*
 * Shortens the making of a ShotButton for the vehicle panels.
 */
using Halyard.Engine.Objects;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Hud.Controls;

namespace Halyard.Game.Mission.Vehicle.Panel;

/// <summary>The steering controls of touch screens.</summary>
internal static class TouchSteering
{
    /// <summary>
    /// The way becomes the sensitivity, so two buttons can drive one input type in opposite
    /// directions with 1 and -1.
    /// </summary>
    public static ShotButton AddButton(SceneObject to, InputType type, float way, string icon, TouchPlace place, KeyLook look = KeyLook.None)
        => ShotButton.AddTo(to, new() { Type = type, Sensitivity = way }, icon, place, look);
}
