using Halyard.Engine.Objects;

namespace Halyard.Engine.Interface;

/// <summary>Sets opacity, usability and pointer events for an object and everything below it.</summary>
public sealed class Group : Component
{
    public float Opacity
    {
        get;
        set
        {
            float share = Math.Clamp(value, 0, 1);
            if (share == field) return;
            field = share;
            Repaint();
        }
    } = 1;

    /// <summary>False disables every control below.</summary>
    public bool IsInteractable
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Repaint();
        }
    } = true;

    /// <summary>False lets pointer events through to what lies behind.</summary>
    public bool CatchesPointer { get; set; } = true;

    private void Repaint()
    {
        if (IsAlive) Object.FindUpwards<Canvas>()?.Repaint();
    }
}
