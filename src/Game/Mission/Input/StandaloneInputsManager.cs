using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Input;

/// <summary>Turns what keys, mouse and gamepad do into the commands of the game, at the start of each frame.</summary>
[Singleton]
public sealed class StandaloneInputsManager : Component, IPostResolved
{
    /// <summary>A tap on the jump key counts for this long, so that one just before touch-down is not lost.</summary>
    private const double JumpMemory = 0.3;

    /// <summary>The kick is the ability in the first slot, and has a second key that the hand reaches more easily.</summary>
    private const InputType KickCommand = InputType.Ability1;

    /// <summary>A stick pushed to its end turns the view by so many degrees a second, sideways and upward.</summary>
    private static readonly Vector2 StickTurnSpeed = new(200, 120);

    private readonly List<(Binding Binding, InputType Type)> commands = [];

    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    private string situation = "";
    private Binding? kick;
    private bool isJumpHeld;
    private double jumpPressed = double.NegativeInfinity;

    public void PostResolved()
    {
        inputManager.SetStandaloneInputsStatus(true);
        World.Input.Updated += Raise;
    }

    protected override void OnDestroy() => World.Input.Updated -= Raise;

    private void Raise()
    {
        bool wereFingers = !inputManager.GetStandaloneInputsStatus(), areFingers = World.Input.LastDevice == Device.Touch;
        inputManager.SetStandaloneInputsStatus(!areFingers);
        // The controls on the screen raise the same commands.
        if (areFingers && wereFingers) return;
        ChooseSituation();
        // A menu has the player's hands.
        bool isPlaying = !areFingers && !World.Input.IsPointerFree && Clock.Scale > 0;
        Vector2 move = default;
        foreach (var (binding, type) in commands)
        {
            float value = isPlaying ? binding.Read(World.Input) : 0;
            if (type == KickCommand && isPlaying && kick != null) value = MathF.Max(value, kick.Read(World.Input));
            if (type == InputType.HorizontalMove) move.X = value;
            else if (type == InputType.VerticalMove) move.Y = value;
            else inputManager.RaiseInputEvent(type, type == InputType.Jump ? RememberJump(value) : value);
        }
        // On foot two keys at once lead to the side and not faster ahead.
        if (situation == "foot") move /= MathF.Max(1, move.Length());
        inputManager.RaiseInputEvent(InputType.HorizontalMove, move.X);
        inputManager.RaiseInputEvent(InputType.VerticalMove, move.Y);
        RaiseLook(isPlaying ? World.Input.Look + StickLook() : Vector2.Zero);
    }

    /// <summary>The same key does other things at a wheel than on foot.</summary>
    private void ChooseSituation()
    {
        string now = currentActorProcessor.IsCurrentActorHasVehicle() ? "vehicle" : "foot";
        if (now == situation) return;
        situation = now;
        foreach (var (_, type) in commands) inputManager.RaiseInputEvent(type, 0);
        commands.Clear();
        kick = World.Input.Bindings.Find("Kick", situation);
        foreach (var type in Enum.GetValues<InputType>())
        {
            if (type is InputType.Horizontal or InputType.Vertical) continue;
            if (World.Input.Bindings.Find(type.ToString(), situation) is { } binding) commands.Add((binding, type));
        }
    }

    private float RememberJump(float value)
    {
        bool isHeld = value > 0;
        if (isHeld && !isJumpHeld) jumpPressed = Clock.Now;
        isJumpHeld = isHeld;
        return isHeld || Clock.Now - jumpPressed < JumpMemory ? 1 : 0;
    }

    /// <summary>Little at first and more toward the end, so that a stick can aim and turn about.</summary>
    private Vector2 StickLook()
    {
        var stick = new Vector2(World.Input[Axis.PadRightX], World.Input[Axis.PadRightY]);
        float length = stick.Length();
        return length < 0.15f ? Vector2.Zero : stick * length * StickTurnSpeed * Clock.UnscaledDelta;
    }

    /// <summary>
    /// The camera takes look commands for speeds. What it turns in its coming step is exactly what the hand did, whatever the frame rate.
    /// </summary>
    private void RaiseLook(Vector2 degrees)
    {
        float most = cameraManager.GetSpeedMultiplier() * CameraManager.StepOf(Clock) * (180 / MathF.PI);
        var share = most > 0 ? degrees / most : Vector2.Zero;
        inputManager.RaiseInputEvent(InputType.Horizontal, -share.X);
        inputManager.RaiseInputEvent(InputType.Vertical, -share.Y);
    }
}
