using System.Numerics;
using Halyard.Engine.Input;
using Halyard.Engine.Maths;
using Halyard.Engine.Objects;
using Halyard.Engine.Time;
using Halyard.Game.Bindora;
using Halyard.Game.Common.Input;
using Halyard.Game.Mission.Ability;
using Halyard.Game.Mission.Actor;
using Halyard.Game.Mission.Camera;

namespace Halyard.Game.Mission.Input;

/// <summary>Maps keys, mouse and gamepad to input channels, at the start of each frame.</summary>
[Singleton]
public sealed class StandaloneInputsManager : Component, IPostResolved
{
    /// <summary>Seconds for which a tap on the jump key is buffered, so that one just before touch-down is not lost.</summary>
    private const double JumpMemory = 0.3;

    private const float StickDeadZone = 0.15f;

    /// <summary>Angular speed in degrees a second of a fully deflected stick, sideways and upward.</summary>
    private static readonly Vector2 StickTurnSpeed = new(200, 120);

    /// <summary>Share of that speed while he aims with the key for it held.</summary>
    private const float AimingShare = 0.5f;

    private static readonly InputType[] Channels
        = [.. Enum.GetValues<InputType>().Except([InputType.None, InputType.Horizontal, InputType.Vertical, InputType.HorizontalMove, InputType.VerticalMove])];

    private static readonly int AimChannel = Array.IndexOf(Channels, InputType.Aim);

    private readonly Channel[] channels = Array.ConvertAll(Channels, type => new Channel(type));

    [Inject] private IInputManager inputManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ICurrentActorProcessor currentActorProcessor = null!;
    [Inject] private IAbilityManager abilityManager = null!;
    [Inject] private IInputGate[] gates = [];
    private Hands hands;
    private Binding? kick, sideways, ahead;
    private bool isJumpHeld, keepsRunning;
    private double jumpPressed = double.NegativeInfinity;

    private bool IsAiming => channels[AimChannel].Value > 0 && cameraManager.IsOverGun;

    /// <summary>The active set of bindings. Without a situation a menu has the input, and no channel is raised.</summary>
    private readonly record struct Hands(string? Situation, bool AreOnScreen = false);

    private sealed class Channel(InputType type)
    {
        public InputType Type { get; } = type;

        /// <summary>Whether a channel lasts as long as its key is down, as directions do; all others are presses.</summary>
        public bool IsLasting { get; } = type is InputType.Lean or InputType.VerticalHelicopter or InputType.HorizontalScrollMap
            or InputType.VerticalScrollMap or InputType.MapZoom or InputType.Sprint or InputType.Aim or InputType.HandBrake;

        public Binding? Binding { get; set; }
        public float Value { get; set; }

        /// <summary>Whether the key was pressed before it had this meaning, and must be released first.</summary>
        public bool IsSpent { get; set; }
    }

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
        var now = areFingers ? default : FindHands();
        bool hasChanged = now != hands, hasMenuClosed = hasChanged && !wereFingers && hands.Situation == null;
        if (hasChanged) Bind(now);
        foreach (var channel in channels) Raise(channel, hasChanged, hasMenuClosed);
        var move = new Vector2(Read(sideways), Read(ahead));
        // On foot two keys at once lead to the side and not faster ahead.
        if (hands.Situation == KeySituations.Foot) move /= MathF.Max(1, move.Length());
        inputManager.RaiseInputEvent(InputType.HorizontalMove, move.X);
        inputManager.RaiseInputEvent(InputType.VerticalMove, move.Y);
        RaiseLook(hands is { Situation: not null, AreOnScreen: false } ? World.Input.Look + StickLook() : Vector2.Zero);
    }

    private Hands FindHands()
    {
        bool isPaused = Clock.Scale == 0;
        var screen = KeyScreen.Of(World);
        World.Input.Situation = screen?.Situation ?? currentActorProcessor.KeySituation;
        if (screen != null) return isPaused && !screen.WorksInPause ? default : new(screen.Situation, AreOnScreen: true);
        return isPaused || World.Input.IsPointerFree ? default : new(World.Input.Situation);
    }

    private void Bind(Hands now)
    {
        hands = now;
        if (now.Situation != null && !World.Input.Bindings.Knows(now.Situation)) World.Log.Error($"No key is bound in the situation \"{now.Situation}\".");
        foreach (var channel in channels) channel.Binding = Find(channel.Type.ToString());
        (kick, sideways, ahead) = (Find("Kick"), Find(nameof(InputType.HorizontalMove)), Find(nameof(InputType.VerticalMove)));
        jumpPressed = double.NegativeInfinity;

        Binding? Find(string action) => now.Situation != null && World.Input.Bindings.Find(action, now.Situation) is { } binding
            && (!now.AreOnScreen || binding.Situation == now.Situation) ? binding : null;
    }

    /// <summary>
    /// Raises a channel. A change of situation is no new press: the key that boards a car would else leave it, the one that ends a pause would jump,
    /// and the one that walked him into the metro would scroll its map.
    /// </summary>
    /// <param name="hasMenuClosed">Whether a menu had the input until now: what was pressed in this frame has closed it.</param>
    private void Raise(Channel channel, bool hasSituationChanged, bool hasMenuClosed)
    {
        // The kick has a second key that the hand reaches more easily, whatever its slot.
        var second = channel.Type == abilityManager.KickInput ? kick : null;
        float value = second == null ? Read(channel.Binding) : MathF.Max(Read(channel.Binding), Read(second));
        if (channel.Type == InputType.Sprint) value = KeepRunning(channel, value);
        bool isPressed = !hasMenuClosed && (channel.Binding?.WasPressed(World.Input) == true || second?.WasPressed(World.Input) == true);
        if (value == 0 || isPressed) channel.IsSpent = false;
        else if (hasSituationChanged && (hands.AreOnScreen || !channel.IsLasting) && value != channel.Value) channel.IsSpent = true;
        if (value != 0 && channel.Value == 0 && IsGateClosed(channel.Type)) channel.IsSpent = true;
        channel.Value = channel.IsSpent ? 0 : value;
        inputManager.RaiseInputEvent(channel.Type, channel.Type == InputType.Jump ? RememberJump(channel.Value) : channel.Value);
    }

    /// <summary>
    /// Latches the sprint: one press of the stick counts until it is released or pressed again, since nobody can steer with a stick and press it down
    /// for long.
    /// </summary>
    private float KeepRunning(Channel sprint, float value)
    {
        if (sprint.Binding == null) return value;
        bool isSteering = World.Input.LastDevice == Device.Gamepad && new Vector2(World.Input[Axis.PadLeftX], World.Input[Axis.PadLeftY]).Length() > StickDeadZone;
        if (sprint.Binding.WasPressed(World.Input)) keepsRunning = !keepsRunning;
        keepsRunning &= isSteering;
        return keepsRunning ? 1 : value;
    }

    private bool IsGateClosed(InputType type)
    {
        foreach (var gate in gates)
            if (gate.IsClosed(type)) return true;
        return false;
    }

    private float Read(Binding? binding) => binding?.Read(World.Input) ?? 0;

    private float RememberJump(float value)
    {
        bool isHeld = value > 0;
        if (isHeld && !isJumpHeld) jumpPressed = Clock.Now;
        isJumpHeld = isHeld;
        return isHeld || (Clock.Now - jumpPressed < JumpMemory && !currentActorProcessor.GetCurrentActor().ChargesJump) ? 1 : 0;
    }

    /// <summary>The stick position that turns the view by an angle in one frame, or as near to that as possible. While he aims it turns half as far.</summary>
    public static Vector2 StickFor(Vector2 degrees, float delta)
    {
        var square = degrees / (StickTurnSpeed * delta);
        float length = MathF.Min(1, MathF.Sqrt(square.Length()));
        return length < StickDeadZone / 2 ? Vector2.Zero : square.Unit() * MathF.Max(StickDeadZone, length);
    }

    /// <summary>The response curve of the stick: flat at first and steeper toward the end, for both aiming and turning.</summary>
    private Vector2 StickLook()
    {
        var stick = new Vector2(World.Input[Axis.PadRightX], World.Input[Axis.PadRightY]);
        float length = stick.Length();
        return length < StickDeadZone ? Vector2.Zero : stick * length * StickTurnSpeed * (IsAiming ? AimingShare : 1) * Clock.UnscaledDelta;
    }

    /// <summary>
    /// Raises the look input. The camera takes it for a speed, so it is scaled to turn exactly as far as the hand did, whatever the frame rate.
    /// </summary>
    private void RaiseLook(Vector2 degrees)
    {
        float most = float.RadiansToDegrees(cameraManager.GetSpeedMultiplier() * CameraManager.StepOf(Clock));
        var share = most > 0 ? degrees / most : Vector2.Zero;
        inputManager.RaiseInputEvent(InputType.Horizontal, -share.X);
        inputManager.RaiseInputEvent(InputType.Vertical, -share.Y);
    }
}
