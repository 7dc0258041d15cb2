namespace Halyard.Engine.Input;

/// <summary>
/// A button, or a combination: the last button, pressed while the others are down. What a press means is settled as the button goes down,
/// so neither adding nor lifting a modifier makes a second press of it.
/// </summary>
public sealed class Chord
{
    private readonly Button[] held;
    private readonly List<Chord> longer = [];

    private Chord(Button[] held, Button last) => (this.held, Last) = (held, last);

    public Button Last { get; }

    /// <summary>Buttons that have to be down before the last one.</summary>
    public IReadOnlyList<Button> Held => held;

    /// <summary>Reads "PadLeftShoulder+PadUp"; nothing if a name is unknown.</summary>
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

    /// <summary>True while it is held, and for one frame after a tap that was shorter than the frame.</summary>
    public bool IsDown(InputState input)
    {
        if (!IsComplete(input)) return false;
        for (int i = 0; i < longer.Count; i++)
            if (longer[i].IsComplete(input)) return false;
        return true;
    }

    /// <summary>While a longer chord with the same last button is pressed, this one is not.</summary>
    internal void YieldTo(Chord other)
    {
        if (other.Last == Last && other.held.Length > held.Length) longer.Add(other);
    }

    /// <summary>The same buttons, yielding to nothing yet.</summary>
    internal Chord Copy() => new(held, Last);

    public override string ToString() => string.Join("+", held.Append(Last).Select(Buttons.PlainName));

    private bool IsComplete(InputState input)
    {
        for (int i = 0; i < held.Length; i++)
            if (!input.WasPressedWith(Last, held[i])) return false;
        return input.IsHeld(Last) || input.WasPressed(Last);
    }
}
