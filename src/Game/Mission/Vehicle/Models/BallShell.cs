using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Vehicle.Models;

/// <summary>The two halves of a ball's shell, which open, close and roll round the seat.</summary>
public sealed class BallShell
{
    /// <summary>Angle by which an open half lies on the ground beside the seat, in degrees.</summary>
    private const float OpenAngle = 50;

    /// <summary>Share of the way to its new direction that the tread swings with each metre that it rolls.</summary>
    private const float SwingRate = 0.5f;

    private readonly Transform root, shell, left, right;
    private Quaternion rolled = Quaternion.Identity;

    public BallShell(Transform root, ModelKit kit)
    {
        (this.root, shell) = (root, kit.Parts.Get("Shell").Transform);
        (left, right) = (kit.Parts.Get("ShellL").Transform, kit.Parts.Get("ShellR").Transform);
        Radius = root.ToLocal(shell.Position).Y;
        Show(Vector3.Zero, 0, 0);
    }

    public float Radius { get; }
    public Vector3 Middle => shell.Position;

    /// <param name="closed">From 0 to 1.</param>
    public void Show(Vector3 velocity, float closed, float delta)
    {
        var axis = Vector3.Cross(Vector3.UnitY, velocity);
        if (closed == 1) Roll(axis, axis.Length() * delta);
        // What has rolled comes upright first, or the halves would open into the ground.
        else rolled = Numbers.Slerp(rolled, root.Rotation, 12 * delta);
        shell.Rotation = closed == 0 ? root.Rotation : rolled;
        float angle = OpenAngle * Numbers.SmoothStep(1, 0, closed);
        Open(left, -angle);
        Open(right, angle);
    }

    /// <summary>Closes it at once, upright.</summary>
    public void Close()
    {
        rolled = root.Rotation;
        Show(Vector3.Zero, 1, 0);
    }

    /// <summary>Rolls it, and swings it onto its tread: after a turn it would tumble over its hubs.</summary>
    private void Roll(Vector3 axis, float metres)
    {
        rolled = Quaternion.Normalize(Rotations.About(axis, float.RadiansToDegrees(metres / Radius)) * rolled);
        var hub = Vector3.Transform(Vector3.UnitX, rolled);
        var swing = Rotations.Between(hub, Vector3.Dot(hub, axis) < 0 ? -axis : axis);
        rolled = Quaternion.Normalize(Numbers.Slerp(Quaternion.Identity, swing, 1 - MathF.Exp(-SwingRate * metres)) * rolled);
    }

    /// <summary>Opens it: each half rolls outward on the ground.</summary>
    private void Open(Transform half, float angle)
    {
        half.LocalRotation = Rotations.Euler(0, 0, -angle);
        half.LocalPosition = Vector3.UnitX * (float.DegreesToRadians(angle) * Radius);
    }
}
