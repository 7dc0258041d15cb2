/*
 * Flies its object by the player's input and jumps to outlooks on the console command "view". The
 * fields yaw and lift hold the direction, and each frame's rotation is built anew from them. A
 * jump therefore has to set both as well as the transform, or the next frame would turn the view
 * back. The object also needs an Eye, whose field of view each jump sets.
 */
using System.Numerics;
using Halyard.Engine.Development;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Picture;

namespace Halyard.Game.Launch.Previews;

/// <summary>A free-flying camera: W, A, S and D move, E and Q rise and sink, the mouse turns, Shift speeds it up.</summary>
internal sealed class FreeEye : Component
{
    /// <summary>How many times faster it flies in a hurry.</summary>
    private const float Haste = 5;

    private ViewCommand command = null!;
    private float yaw;
    private float lift;

    /// <summary>Named viewpoints. It starts at the first.</summary>
    public required IReadOnlyList<Outlook> Outlooks { get; init; }

    public float Speed { get; init; } = 1.6f;

    protected override void OnCreate()
    {
        command = new(this);
        World.Commands.Add(command);
        Look(Outlooks[0]);
    }

    protected override void OnDestroy() => World.Commands.Remove(command);

    protected override void OnFrame()
    {
        var input = World.Input;
        // A menu has the player's hands.
        if (input.IsPointerFree) return;
        yaw += input.Look.X;
        // Stops short of straight up and down, where the flattened forward direction below would
        // have no length to scale to 1.
        lift = Math.Clamp(lift + input.Look.Y, -85, 85);
        Transform.Rotation = Rotations.Euler(-lift, yaw, 0);
        float ahead = Held(Button.W) - Held(Button.S), aside = Held(Button.D) - Held(Button.A), up = Held(Button.E) - Held(Button.Q);
        // Forward is flattened first, so W keeps its height even when the view points down; only E
        // and Q change it.
        var way = Transform.Forward.Flat().Unit() * ahead + Transform.Right * aside + Vector3.UnitY * up;
        Transform.Position += way * Clock.Delta * Speed * (input.IsHeld(Button.Shift) ? Haste : 1);
    }

    private float Held(Button button) => World.Input.IsHeld(button) ? 1 : 0;

    private void Look(Outlook from)
    {
        var way = (from.To - from.Place).Unit();
        (yaw, lift) = (way.Yaw(), way.Pitch());
        Transform.Place(from.Place, Rotations.Euler(-lift, yaw, 0));
        Object.Get<Eye>().FieldOfView = from.FieldOfView;
    }

    private sealed class ViewCommand(FreeEye eye) : Command("view", "NAME: goes to a place with a good outlook; or X Y Z and the X Y Z to look at")
    {
        public override string Run(CommandWords words)
        {
            if (words.Count == 6)
            {
                // Point(0) reads words 0 to 2 as the place and Point(3) words 3 to 5 as the
                // target. The field of view stays at the record's default of 50.
                Vector3 Point(int first) => new((float)words.Number(first), (float)words.Number(first + 1), (float)words.Number(first + 2));
                eye.Look(new("", Point(0), Point(3)));
                return "";
            }
            string name = words.Count > 0 ? words[0] : "";
            // The name must match exactly, also in its case; otherwise the error lists the known
            // ones.
            eye.Look(eye.Outlooks.FirstOrDefault(known => known.Name == name)
                ?? throw new CommandException($"There is no view \"{name}\". There are {string.Join(", ", eye.Outlooks.Select(known => known.Name))}."));
            return "";
        }
    }
}
