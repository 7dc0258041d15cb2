using System.Numerics;

namespace Halyard.Engine.Input;

/// <summary>
/// What the player's hands do. Devices, scripts and tests write it between two frames; the game reads it. What was pressed or
/// moved counts for one frame, so even a tap shorter than a frame is seen.
/// </summary>
public sealed class InputState
{
    /// <summary>How far a trigger is pulled when it counts as pressed.</summary>
    private const float TriggerPoint = 0.4f;

    private readonly bool[] held = new bool[Buttons.Count];
    private readonly bool[] pressed = new bool[Buttons.Count];
    private readonly bool[] released = new bool[Buttons.Count];

    /// <summary>For each button, one bit for every button that was down when it was last pressed.</summary>
    private readonly UInt128[] company = new UInt128[Buttons.Count];

    private readonly float[] axes = new float[Enum.GetValues<Axis>().Length];
    private readonly List<Touch> touches = [];
    private UInt128 allHeld;

    /// <summary>Told at the start of each frame, before the physics steps: here buttons become the game's own commands.</summary>
    public event Action? Updated;

    public Bindings Bindings { get; set; } = new([]);

    /// <summary>Which set of bindings counts now, such as "foot" or "vehicle". The game sets it; hints name the keys of this one.</summary>
    public string Situation { get; set; } = "";

    /// <summary>Where the pointer is, in pixels from the upper left corner of the picture.</summary>
    public Vector2 Pointer { get; private set; }

    /// <summary>How far the player turned the view with the mouse in this frame: degrees to the right and up.</summary>
    public Vector2 Look { get; private set; }

    /// <summary>Turns of the wheel in this frame, up is positive.</summary>
    public float Wheel { get; private set; }

    /// <summary>Letters typed in this frame.</summary>
    public string Typed { get; private set; } = "";

    public IReadOnlyList<Touch> Touches => touches;

    /// <summary>What the player used last: hints name its buttons.</summary>
    public Device LastDevice { get; set; }

    /// <summary>Set by menus: the pointer is shown and moves. In play the mouse turns the view instead.</summary>
    public bool IsPointerFree { get; set; }

    /// <summary>Set while a text field has the focus: the system's keyboard and its input methods come up.</summary>
    public bool IsTyping { get; set; }

    /// <summary>What is printed on a key of the player's keyboard.</summary>
    public Func<Button, string> NameOf { get; set; } = Buttons.PlainName;

    public bool IsHeld(Button button) => held[(int)button];

    public bool WasPressed(Button button) => pressed[(int)button];

    public bool WasReleased(Button button) => released[(int)button];

    /// <summary>Whether the modifier was down already when the button was last pressed.</summary>
    public bool WasPressedWith(Button button, Button modifier) => (company[(int)button] >> (int)modifier & 1) != 0;

    public float this[Axis axis] => axes[(int)axis];

    public void Set(Button button, bool isDown)
    {
        // The system repeats a held key; for the game it stays one press.
        if (button == Button.None || held[(int)button] == isDown) return;
        held[(int)button] = isDown;
        allHeld ^= UInt128.One << (int)button;
        if (!isDown)
        {
            released[(int)button] = true;
            return;
        }
        NotePress(button);
        LastDevice = button.IsPad() ? Device.Gamepad : Device.Keyboard;
    }

    /// <summary>A trigger is a lever and a button at once, so this sets both.</summary>
    public void Set(Axis axis, float value)
    {
        axes[(int)axis] = value;
        if (axis == Axis.PadLeftTrigger) Set(Button.PadLeftTrigger, value > TriggerPoint);
        if (axis == Axis.PadRightTrigger) Set(Button.PadRightTrigger, value > TriggerPoint);
        if (MathF.Abs(value) > 0.3f) LastDevice = Device.Gamepad;
    }

    /// <summary>Presses or lets go of whatever scripts can name: a trigger is pulled through, and a wheel turns by a notch.</summary>
    public void Press(Button button, bool isDown)
    {
        if (button is Button.WheelUp or Button.WheelDown) TurnWheel(!isDown ? 0 : button == Button.WheelUp ? 1 : -1);
        else if (button == Button.PadLeftTrigger) Set(Axis.PadLeftTrigger, isDown ? 1 : 0);
        else if (button == Button.PadRightTrigger) Set(Axis.PadRightTrigger, isDown ? 1 : 0);
        else Set(button, isDown);
    }

    public void MovePointer(Vector2 position) => Pointer = position;

    public void TurnView(Vector2 degrees) => Look += degrees;

    /// <summary>A wheel has no state, so each notch is a press and a release.</summary>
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
        LastDevice = Device.Touch;
        int index = touches.FindIndex(touch => touch.Finger == finger);
        if (index < 0) touches.Add(new(finger, position, Vector2.Zero));
        else touches[index] = new(finger, position, touches[index].Moved + position - touches[index].Position);
    }

    public void EndTouch(long finger) => touches.RemoveAll(touch => touch.Finger == finger);

    /// <summary>Lets go of everything, as when the window loses the focus: no key gets stuck.</summary>
    public void ReleaseAll()
    {
        for (int i = 0; i < held.Length; i++)
            if (held[i]) Set((Button)i, false);
        Array.Clear(axes);
        touches.Clear();
    }

    internal void BeginFrame() => Updated?.Invoke();

    /// <summary>Forgets what counts for one frame only. The world does so by itself after each of its frames.</summary>
    public void EndFrame()
    {
        Array.Clear(pressed);
        Array.Clear(released);
        Look = Vector2.Zero;
        Wheel = 0;
        Typed = "";
        for (int i = 0; i < touches.Count; i++) touches[i] = touches[i] with { Moved = Vector2.Zero };
    }

    private void NotePress(Button button) => (pressed[(int)button], company[(int)button]) = (true, allHeld);
}
