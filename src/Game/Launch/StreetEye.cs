/*
 * Steers the camera object it sits on by mouse and keys. The fields yaw and lift hold the view
 * direction in degrees, and the rotation is rebuilt from them in each frame. Look sets them
 * together with the place, both at the start and when the console command jumps to a view, so that
 * the mouse carries on from there.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Launch;

/// <summary>Walks through the preview street: W, A, S and D move, the mouse looks, Shift runs.</summary>
internal sealed class StreetEye : Component
{
    private const float Walk = 1.6f, Run = 8;

    /// <summary>
    /// Kept so that OnDestroy can remove the same command that OnCreate added.
    /// </summary>
    private ViewCommand command = null!;
    private float yaw;
    private float lift;

    protected override void OnCreate()
    {
        command = new(this);
        World.Commands.Add(command);
        Look(new(17, 1.9f, 5.2f), new(-2, 2.7f, 3.2f), 37.3f);
    }

    protected override void OnDestroy() => World.Commands.Remove(command);

    protected override void OnFrame()
    {
        var input = World.Input;
        // A menu has the player's hands.
        if (input.IsPointerFree) return;
        yaw += input.Look.X;
        // Stopping short of straight up or down leaves Forward a level part, which the movement
        // below needs for its direction.
        lift = Math.Clamp(lift + input.Look.Y, -85, 85);
        Transform.Rotation = Rotations.Euler(-lift, yaw, 0);
        float ahead = Held(Button.W) - Held(Button.S), aside = Held(Button.D) - Held(Button.A);
        // Forward is flattened first, so looking up or down neither lifts the walker nor slows
        // him.
        var way = Transform.Forward.Flat().Unit() * ahead + Transform.Right * aside;
        Transform.Position += way * Clock.Delta * (input.IsHeld(Button.Shift) ? Run : Walk);
    }

    private float Held(Button button) => World.Input.IsHeld(button) ? 1 : 0;

    private void Look(Vector3 place, Vector3 at, float fieldOfView)
    {
        // The angles come from the unit direction: the opening view gives a yaw of about -96 and a
        // lift of about 2.4. Up is positive here, hence the minus sign in Euler.
        var way = (at - place).Unit();
        (yaw, lift) = (MathF.Atan2(way.X, way.Z) * 180 / MathF.PI, MathF.Asin(way.Y) * 180 / MathF.PI);
        Transform.Place(place, Rotations.Euler(-lift, yaw, 0));
        Object.Get<Eye>().FieldOfView = fieldOfView;
    }

    private sealed class ViewCommand(StreetEye eye) : Command("view", "street | pavement | roof: goes to one of the places with the best outlook")
    {
        public override string Run(CommandWords words)
        {
            switch (words[0])
            {
                case "street": eye.Look(new(17, 1.9f, 5.2f), new(-2, 2.7f, 3.2f), 37.3f); break;
                case "pavement": eye.Look(new(9.6f, 1.7f, 2.2f), new(3, 1.25f, -1.6f), 29.9f); break;
                case "roof": eye.Look(new(44, 21, 9), new(-4, 2, 5.5f), 39.8f); break;
                default: throw new CommandException($"There is no view \"{words[0]}\".");
            }
            return "";
        }
    }
}
