namespace Halyard.Engine.Interface;

/// <summary>One of a few values, changed with left and right or by a click on one of its ends.</summary>
public sealed class Stepper : Control
{
    private int index;

    /// <summary>Raised when the player changes the value, not when code does.</summary>
    public event Action<int>? Changed;

    public IReadOnlyList<string> Choices
    {
        get;
        set
        {
            field = value;
            index = Math.Clamp(index, 0, Math.Max(0, value.Count - 1));
            Repaint();
        }
    } = [];

    public int Index
    {
        get => index;
        set
        {
            int clamped = Math.Clamp(value, 0, Math.Max(0, Choices.Count - 1));
            if (clamped == index) return;
            index = clamped;
            Repaint();
        }
    }

    /// <summary>The rectangle with an arrow at either end: a click on its first half steps back. Unset: the control's own.</summary>
    public Rectangle? Track { get; set; }

    /// <summary>Whether the values are steps of a scale, which ends at both sides; others go round.</summary>
    public bool IsScale { get; init; }

    public string Chosen => Choices.Count == 0 ? "" : Choices[index];

    /// <summary>Changes the value as the player does.</summary>
    public void Move(int by)
    {
        if (Choices.Count < 2 || IsScale && (index + by < 0 || index + by >= Choices.Count)) return;
        Index = ((index + by) % Choices.Count + Choices.Count) % Choices.Count;
        Changed?.Invoke(index);
    }

    public override bool Answer(InterfaceKey key)
    {
        if (key is not (InterfaceKey.Left or InterfaceKey.Right or InterfaceKey.Choose)) return false;
        Move(key == InterfaceKey.Left ? -1 : 1);
        return true;
    }

    public override void Clicked(Pointer pointer)
    {
        if (!IsUsable) return;
        var track = Track ?? Area;
        float share = track.FromCanvas(pointer.Position).X / Math.Max(1, track.Width);
        Move(share is >= 0 and < 0.5f ? -1 : 1);
    }
}
