using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>
/// A screen or dialog. Its controls can be chosen only while it is open, and it remembers which one the player was at.
/// </summary>
public sealed class FocusScope : Component
{
    private bool isOpen;

    /// <summary>In focus at the first opening.</summary>
    public Control? First { get; set; }

    /// <summary>The control that had the focus last; clear it to begin anew.</summary>
    public Control? Last { get; set; }

    /// <summary>False for bars beside a screen, which take the focus only when the player goes there.</summary>
    public bool TakesAny { get; init; } = true;

    /// <summary>While it is open, nothing outside it can be chosen, on any canvas. Of several, the newest counts.</summary>
    public bool IsModal { get; init; }

    public bool IsOpen
    {
        get => isOpen;
        set
        {
            if (isOpen == value) return;
            isOpen = value;
            if (!IsAlive) return;
            if (value) World.Interface.Focus.Opened(this);
            else World.Interface.Focus.Closed(this);
        }
    }

    protected override void OnDestroy()
    {
        isOpen = false;
        World.Interface.Focus.Closed(this);
    }
}
