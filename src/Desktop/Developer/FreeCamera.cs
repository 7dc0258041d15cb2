/*
 * Swaps the world's view for a temporary eye that keys and mouse steer. Enter hands over the world
 * and must come before IsFlying is set, because Begin takes the present view and the bindings from
 * it. Setting IsFlying creates or destroys the eye, and Fly moves it while it exists.
 */
using System.Numerics;
using Halyard.Engine;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Picture;

namespace Halyard.Desktop.Developer;

/// <summary>A free-flying camera: W, A, S, D, E and Q move it, the mouse turns it, Shift speeds it up. The hero waits meanwhile.</summary>
internal sealed class FreeCamera
{
    private const float Speed = 6, HurriedSpeed = 40;

    private World world = null!;
    private Eye? eye;
    private float yaw;
    private float lift;

    public InputState Input { get; } = new();

    public bool IsFlying
    {
        get => eye != null;
        set
        {
            if (value == IsFlying) return;
            if (value) Begin();
            else End();
        }
    }

    public void Enter(World entered)
    {
        world = entered;
        eye = null;
    }

    public void Fly(InputState input, float seconds)
    {
        if (eye == null || input != Input) return;
        yaw += input.Look.X;
        // Lift runs against the Euler angle X, hence the minus in the rotation. Stopping at 89
        // degrees keeps the view short of vertical, where yaw would only roll it.
        lift = Math.Clamp(lift + input.Look.Y, -89, 89);
        var place = eye.Transform;
        place.Rotation = Rotations.Euler(-lift, yaw, 0);
        var way = place.Forward * Held(Button.W, Button.S) + place.Right * Held(Button.D, Button.A) + Vector3.UnitY * Held(Button.E, Button.Q);
        place.Position += way * seconds * (input.IsHeld(Button.Shift) ? HurriedSpeed : Speed);
    }

    private float Held(Button more, Button less) => (Input.IsHeld(more) ? 1 : 0) - (Input.IsHeld(less) ? 1 : 0);

    private void Begin()
    {
        var before = world.Picture.MainEye;
        Input.Bindings = world.Input.Bindings;
        // The hero's own would draw over it.
        world.Picture.OnlyEye = eye = world.Scenes.Kept.AddObject("Free camera").Add(new Eye());
        if (before == null) return;
        eye.FieldOfView = before.FieldOfView;
        eye.Transform.Position = before.Transform.ShownPosition;
        // X becomes a signed lift: 350 gives 10, and 20 gives -20.
        var angles = before.Transform.Euler;
        (yaw, lift) = (angles.Y, angles.X > 180 ? 360 - angles.X : -angles.X);
        eye.Transform.Rotation = Rotations.Euler(-lift, yaw, 0);
    }

    private void End()
    {
        // Another eye set in the meantime stays in charge.
        if (world.Picture.OnlyEye == eye) world.Picture.OnlyEye = null;
        eye!.Object.Destroy();
        eye = null;
    }
}
