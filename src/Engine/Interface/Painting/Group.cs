using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Sets opacity, usability and pointer events for an object and everything below it.</summary>
public sealed class Group : Component
{
    private float opacity = 1;
    private bool isInteractable = true;

    public float Opacity
    {
        get => opacity;
        set
        {
            float share = Math.Clamp(value, 0, 1);
            if (share == opacity) return;
            opacity = share;
            Repaint();
        }
    }

    /// <summary>False disables every control below.</summary>
    public bool IsInteractable
    {
        get => isInteractable;
        set
        {
            if (isInteractable == value) return;
            isInteractable = value;
            Repaint();
        }
    }

    /// <summary>False lets pointer events through to what lies behind.</summary>
    public bool CatchesPointer { get; set; } = true;

    private void Repaint()
    {
        if (IsAlive) Object.FindUpwards<Canvas>()?.Repaint();
    }
}
