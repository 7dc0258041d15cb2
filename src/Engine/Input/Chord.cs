namespace Halyard.Engine.Input;

/// <summary>
/// A button or a key combination: the last button, pressed while the others are held. What a press means is settled as the button goes down, so
/// neither pressing nor releasing a modifier afterwards triggers it again.
/// </summary>
public sealed class Chord
{
    private readonly Button[] held;
    private readonly List<Chord> longer = [];

    private Chord(Button[] held, Button last) => (this.held, Last) = (held, last);

    public Button Last { get; }

    /// <summary>The modifiers, which must be held before the last button.</summary>
    public IReadOnlyList<Button> Held => held;

    /// <summary>Parses "PadLeftShoulder+PadUp"; null if a name is unknown.</summary>
    public static Chord? Parse(string text)
    {
        string[] names = text.Split('+');
        var buttons = new Button[names.Length];
        for (int i = 0; i < names.Length; i++)
        {
            if (Buttons.Find(names[i].Trim()) is not { } button) return null;
            buttons[i] = button;
        }
        return new(buttons[..^1], buttons[^1]);
    }

    /// <summary>Whether it is held. Also true for one frame after a tap shorter than the frame.</summary>
    public bool IsDown(InputState input)
    {
        if (!IsComplete(input)) return false;
        for (int i = 0; i < longer.Count; i++)
            if (longer[i].IsComplete(input)) return false;
        return true;
    }

    /// <summary>Suppresses this chord while a longer one with the same last button is pressed.</summary>
    internal void YieldTo(Chord other)
    {
        if (other.Last == Last && other.held.Length > held.Length) longer.Add(other);
    }

    /// <summary>A copy that yields to nothing yet.</summary>
    internal Chord Copy() => new(held, Last);

    public override string ToString() => string.Join("+", held.Append(Last).Select(Buttons.PlainName));

    private bool IsComplete(InputState input)
    {
        for (int i = 0; i < held.Length; i++)
            if (!input.WasPressedWith(Last, held[i])) return false;
        return input.IsHeld(Last) || input.WasPressed(Last);
    }
}
