using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>A screen or dialog whose controls take the focus only while it is open. It remembers the one that had it last.</summary>
public sealed class FocusScope : Component
{
    /// <summary>Gets the focus when the scope opens for the first time.</summary>
    public Control? First { get; set; }

    /// <summary>The control that had the focus last; clear it to start anew.</summary>
    public Control? Last { get; set; }

    /// <summary>Whether opening moves the focus here. False for bars beside a screen, which take it only when the player goes there.</summary>
    public bool TakesAny { get; init; } = true;

    /// <summary>While a modal scope is open, nothing outside it can be chosen, on any canvas. Of several, the newest counts.</summary>
    public bool IsModal { get; init; }

    public bool IsOpen
    {
        get;
        set
        {
            if (field == value || (value && !IsAlive)) return;
            field = value;
            if (value) World.Interface.Focus.Opened(this);
            else World.Interface.Focus.Closed(this);
        }
    }

    protected override void OnDestroy() => IsOpen = false;
}
