/*
 * Keeps one line of text and a caret, changed by typed letters through Type and by commands
 * through Answer. Both edit through Edit, which raises Changed, while the Text setter stays silent
 * and moves the caret to the end. Text must be assigned before Caret, which is clamped to the
 * current text's length.
 */
using System.Globalization;

namespace Halyard.Engine.Interface;

/// <summary>A single-line text field.</summary>
public sealed class TextInput : Control
{
    private string text = "";

    /// <summary>Raised when the player changes the text, not when code does.</summary>
    public event Action<string>? Changed;

    public event Action<string>? Submitted;

    public int MostLetters { get; init; } = 64;

    public string Text
    {
        get => text;
        set
        {
            text = value;
            Caret = text.Length;
            Repaint();
        }
    }

    /// <summary>Caret position, as the number of characters before it.</summary>
    public int Caret
    {
        get;
        private set
        {
            field = Math.Clamp(value, 0, text.Length);
            Repaint();
        }
    }

    public override void Type(string letters)
    {
        var typed = string.Concat(letters.Where(letter => !char.IsControl(letter)));
        // Input that would pass the limit is dropped whole: with 60 of 64 used, five more
        // characters add nothing.
        if (typed.Length == 0 || text.Length + typed.Length > MostLetters) return;
        Edit(text.Insert(Caret, typed), Caret + typed.Length);
    }

    public override bool Answer(InterfaceKey key)
    {
        switch (key)
        {
            case InterfaceKey.Left: Caret = Neighbour(-1); return true;
            case InterfaceKey.Right: Caret = Neighbour(1); return true;
            case InterfaceKey.Erase:
                int from = Neighbour(-1);
                // At the start of the text from equals Caret, so nothing is removed and Changed
                // isn't raised.
                if (from < Caret) Edit(text.Remove(from, Caret - from), from);
                return true;
            case InterfaceKey.Choose: Submitted?.Invoke(text); return true;
            default: return false;
        }
    }

    private void Edit(string to, int caretThen)
    {
        text = to;
        Caret = caretThen;
        Changed?.Invoke(text);
    }

    /// <summary>The boundary of the letter before or after the caret; some letters are several characters.</summary>
    private int Neighbour(int direction)
    {
        // For "e", a combining accent and "x" the starts are 0 and 2: from caret 2, left gives 0
        // and right falls back to the length, 3.
        var starts = StringInfo.ParseCombiningCharacters(text);
        if (direction > 0) return starts.FirstOrDefault(start => start > Caret, text.Length);
        return starts.LastOrDefault(start => start < Caret, 0);
    }
}
