using System.Numerics;

namespace Halyard.Engine.Input;

/// <summary>
/// The state of all input devices. Devices, scripts and tests write it between two frames; the game reads it. Presses and movements last for one
/// frame, so even a tap shorter than a frame is seen.
/// </summary>
public sealed class InputState
{
    /// <summary>Deflection at which a trigger counts as a pressed button.</summary>
    private const float TriggerPoint = 0.4f;

    /// <summary>Deflection from which on a stick is meant.</summary>
    private const float StickPoint = 0.3f;

    private readonly bool[] held = new bool[Buttons.Count];
    private readonly bool[] pressed = new bool[Buttons.Count];
    private readonly bool[] released = new bool[Buttons.Count];

    /// <summary>
    /// A row for each button: which ones were down when it was last pressed. PERF: with a <see cref="UInt128"/> for each row no build would bring along compiled
    /// what reads this class, since it does not know where its fields lie, and the first press of most keys would wait for the compiler.
    /// </summary>
    private readonly bool[] company = new bool[Buttons.Count * Buttons.Count];

    private readonly float[] axes = new float[Enum.GetValues<Axis>().Length];
    private readonly List<Touch> touches = [];

    /// <summary>Raised at the start of each frame, before the physics steps, to turn buttons into the game's own commands.</summary>
    public event Action? Updated;

    public Bindings Bindings { get; set; } = new([]);

    /// <summary>Name of the active set of bindings, such as "foot" or "vehicle". The game sets it; hints name its keys.</summary>
    public string Situation { get; set; } = "";

    /// <summary>Pointer position in pixels from the upper left corner of the picture.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>Mouse look of this frame: degrees to the right and up.</summary>
    public Vector2 Look { get; private set; }

    /// <summary>Notches of the mouse wheel in this frame, up is positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>Text typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>Whether the machine has a touch screen, as far as is known.</summary>
    public bool HasTouchScreen { get; set; }

    /// <summary>The device used last, whose buttons the hints name.</summary>
    public Device LastDevice { get; set => (field, KnowsDevice) = (value, true); }

    /// <summary>False until a device has been used.</summary>
    public bool KnowsDevice { get; private set; }

    /// <summary>Whether the gamepad in use has gone, until the game has answered that with a pause.</summary>
    public bool HasLostGamepad { get; set; }

    /// <summary>True in menus, where the pointer is shown and moves. In play the mouse turns the view instead.</summary>
    public bool IsPointerFree { get; set; }

    /// <summary>Factor of the angle by which the mouse turns the view. It falls with the field of view, so that a far target is as easy to follow.</summary>
    public float LookScale { get; set; } = 1;

    /// <summary>True while a text field has the focus, which turns on the system's text input.</summary>
    public bool IsTyping { get; set; }

    /// <summary>The label of a key on the player's keyboard.</summary>
    public Func<Button, string> NameOf { get; set; } = Buttons.PlainName;

    /// <summary>Whether any button is down or a stick is moved.</summary>
    public bool IsUsed => held.AsSpan().Contains(true) || Array.Exists(axes, static value => MathF.Abs(value) > StickPoint);

    public bool IsHeld(Button button) => held[(int)button];

    public bool WasPressed(Button button) => pressed[(int)button];

    public bool WasReleased(Button button) => released[(int)button];

    /// <summary>Whether the modifier was already down when the button was last pressed.</summary>
    public bool WasPressedWith(Button button, Button modifier) => company[(int)button * Buttons.Count + (int)modifier];

    /// <summary>Whether the keys of an action are down, as they are bound in a situation.</summary>
    public bool IsDown(string action, string situation) => Bindings.Find(action, situation)?.IsDown(this) == true;

    public float this[Axis axis] => axes[(int)axis];

    public void Set(Button button, bool isDown)
    {
        // The system repeats a held key; for the game it stays one press.
        if (button == Button.None || held[(int)button] == isDown) return;
        held[(int)button] = isDown;
        if (!isDown)
        {
            released[(int)button] = true;
            return;
        }
        NotePress(button);
        LastDevice = button.IsPad() ? Device.Gamepad : Device.Keyboard;
    }

    /// <summary>Sets an axis. A trigger is an axis and a button at once, so this sets both.</summary>
    public void Set(Axis axis, float value)
    {
        axes[(int)axis] = value;
        if (axis == Axis.PadLeftTrigger) Set(Button.PadLeftTrigger, value > TriggerPoint);
        if (axis == Axis.PadRightTrigger) Set(Button.PadRightTrigger, value > TriggerPoint);
        if (MathF.Abs(value) > StickPoint) LastDevice = Device.Gamepad;
    }

    /// <summary>Presses or releases anything that scripts can name: a trigger is pulled fully, and a wheel turns by a notch.</summary>
    public void Press(Button button, bool isDown)
    {
        if (button is Button.WheelUp or Button.WheelDown) TurnWheel(!isDown ? 0 : button == Button.WheelUp ? 1 : -1);
        else if (button == Button.PadLeftTrigger) Set(Axis.PadLeftTrigger, isDown ? 1 : 0);
        else if (button == Button.PadRightTrigger) Set(Axis.PadRightTrigger, isDown ? 1 : 0);
        else Set(button, isDown);
    }

    public void MovePointer(Vector2 position) => Pointer = position;

    public void TurnView(Vector2 degrees) => Look += degrees;

    /// <summary>Turns the wheel. It has no state, so each notch is a press and a release.</summary>
    public void TurnWheel(float notches)
    {
        if (notches == 0) return;
        Wheel += notches;
        NotePress(notches > 0 ? Button.WheelUp : Button.WheelDown);
        LastDevice = Device.Keyboard;
    }

    public void Type(string letters) => Typed += letters;

    public void SetTouch(long finger, Vector2 position)
    {
        (LastDevice, HasTouchScreen) = (Device.Touch, true);
        int index = touches.FindIndex(touch => touch.Finger == finger);
        if (index < 0) touches.Add(new(finger, position, Vector2.Zero));
        else touches[index] = new(finger, position, touches[index].Moved + position - touches[index].Position);
    }

    public void EndTouch(long finger) => touches.RemoveAll(touch => touch.Finger == finger);

    /// <summary>Releases everything, as when the window loses the focus: no key gets stuck.</summary>
    public void ReleaseAll()
    {
        for (int i = 0; i < held.Length; i++)
            if (held[i]) Set((Button)i, false);
        Array.Clear(axes);
        touches.Clear();
    }

    internal void BeginFrame() => Updated?.Invoke();

    /// <summary>Clears what lasts for one frame only. The world calls it after each frame.</summary>
    public void EndFrame()
    {
        Array.Clear(pressed);
        Array.Clear(released);
        Look = Vector2.Zero;
        Wheel = 0;
        Typed = "";
        for (int i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Moved = Vector2.Zero };
    }

    private void NotePress(Button button)
    {
        pressed[(int)button] = true;
        held.CopyTo(company, (int)button * Buttons.Count);
    }
}
