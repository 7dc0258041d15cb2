using System.Numerics;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Game.Bindora;

namespace Halyard.Game.Global.Shop.Preview;

/// <summary>The turntable of the shop's preview. Angles are in degrees: x about the vertical axis, y the tilt.</summary>
public interface IModelPreviewManager : IBean
{
    /// <summary>Rotation from the rest pose.</summary>
    Vector2 Angles { get; }

    /// <param name="restTurn">About the upright.</param>
    /// <param name="mostTilt">0 for what stands on the ground.</param>
    void StartShow(Transform model, float restTurn, float mostTilt);

    void StopShow();

    /// <summary>Rotates with the pointer until <see cref="LetGo"/>, and then decelerates.</summary>
    void Drag(Vector2 degrees);

    void LetGo();

    /// <summary>Rotates with a stick, from -1 to 1. Call it in every frame.</summary>
    void Steer(Vector2 stick);

    /// <summary>Starts a half turn.</summary>
    void Spin();
}

/// <summary>Rotates the model with inertia, returns it to its rest pose after a while without input, and then sways it.</summary>
public sealed class ModelPreviewManager : Component, IModelPreviewManager
{
    private const float InputFilter = 0.2f, IdleAngle = 10;

    /// <summary>Angular speed of the stick, and the largest one, in degrees a second.</summary>
    private const float StickSpeed = 200, MostSpeed = 900;

    /// <summary>Times in seconds: time constant of the inertia, delay and duration of the return, and period of the swaying.</summary>
    private const float InertiaTime = 0.22f, RestDelay = 3, ResetTime = 0.9f, SwayTime = 5;

    private Transform? targetModel;
    private float restTurn, mostTilt;
    private Vector2 turned, speed, stick, dragged, swayTarget;
    private float timeWithoutInput;
    private int swayNumber = -1;
    private bool isHeld;

    public Vector2 Angles { get; private set; }

    public void StartShow(Transform model, float restTurn, float mostTilt)
    {
        (targetModel, this.restTurn, this.mostTilt) = (model, restTurn, mostTilt);
        Angles = turned = speed = dragged = stick = Vector2.Zero;
        (timeWithoutInput, swayNumber, isHeld) = (RestDelay + ResetTime, -1, false);
        Turn();
    }

    public void StopShow() => (targetModel, stick) = (null, Vector2.Zero);

    public void Drag(Vector2 degrees) => (dragged, isHeld) = (dragged + degrees, true);

    public void LetGo() => isHeld = false;

    public void Steer(Vector2 stick) => this.stick = new(Filtered(stick.X), Filtered(stick.Y));

    public void Spin()
    {
        TakeHold();
        speed = new(180 / InertiaTime, 0);
    }

    protected override void OnLateFrame()
    {
        if (targetModel == null) return;
        float delta = Clock.UnscaledDelta;
        if (isHeld || dragged != Vector2.Zero || stick != Vector2.Zero)
        {
            TakeHold();
            var step = dragged + stick * StickSpeed * delta;
            turned += step;

            // A pointer reports in jerks, so its speed is smoothed; a stick's is exact.
            var measured = Vector2.Clamp(step / Math.Max(delta, 1e-4f), new(-MostSpeed), new(MostSpeed));
            speed = stick != Vector2.Zero ? measured : Vector2.Lerp(measured, speed, MathF.Exp(-delta / 0.04f));
        }
        else
        {
            // The integral of the decaying speed, which is the same way at any frame rate.
            float left = MathF.Exp(-delta / InertiaTime);
            turned += speed * InertiaTime * (1 - left);
            speed *= left;
            timeWithoutInput += delta;
        }
        (dragged, stick) = (Vector2.Zero, Vector2.Zero);
        turned = new(MathF.IEEERemainder(turned.X, 360), Math.Clamp(turned.Y, -mostTilt, mostTilt));
        float back = Math.Clamp((timeWithoutInput - RestDelay) / ResetTime, 0, 1);
        Angles = back < 1 ? turned * (1 - back * back * (3 - 2 * back)) : Sway(timeWithoutInput - RestDelay - ResetTime);
        Turn();
    }

    private static float Filtered(float value) => MathF.Abs(value) > InputFilter ? value : 0;

    /// <summary>Takes control of the rotation from where it is shown, also out of a sway or a return.</summary>
    private void TakeHold() => (turned, timeWithoutInput, swayNumber) = (Angles, 0, -1);

    private Vector2 Sway(float seconds)
    {
        int number = (int)(seconds / SwayTime);
        if (number != swayNumber)
        {
            var random = World.RandomFor(nameof(ModelPreviewManager));
            (swayNumber, swayTarget) = (number, new(random.Range(-IdleAngle, IdleAngle), mostTilt > 0 ? random.Range(-IdleAngle, IdleAngle) : 0));
        }
        return swayTarget * (1 - MathF.Cos(2 * MathF.PI * seconds / SwayTime)) / 2;
    }

    /// <summary>Applies the rotation. The tilt is about the camera's axis, so it has the same direction whichever side is seen.</summary>
    private void Turn() => targetModel!.LocalRotation = Rotations.About(Vector3.UnitX, -Angles.Y) * Rotations.Yaw(restTurn - Angles.X);
}
