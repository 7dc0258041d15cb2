namespace Halyard.Engine.Interface;

public sealed class PushButton : Control
{
    public event Action? Click;

    /// <summary>Raised on every press, before the click itself.</summary>
    public event Action? Used;

    /// <summary>Handles the other keys while the button has the focus; returns true where it has moved the focus itself.</summary>
    public Func<InterfaceKey, bool>? Navigate { get; set; }

    /// <summary>Makes the right arrow lead to a control, whatever lies nearer. Where that can't take the focus, it stays here.</summary>
    public void LeadRight(Func<Control?> to) => Navigate = key =>
    {
        if (key != InterfaceKey.Right) return false;
        to()?.TakeFocus();
        return true;
    };

    /// <summary>Invokes the click from code.</summary>
    public void Push() => Click?.Invoke();

    /// <summary>Replaces all click handlers.</summary>
    public void SetClick(Action? action) => Click = action;

    public override bool Answer(InterfaceKey key)
    {
        if (key != InterfaceKey.Choose) return Navigate?.Invoke(key) == true;
        Flash();
        Used?.Invoke();
        Push();
        return true;
    }

    public override void Clicked(Pointer pointer)
    {
        if (!IsUsable) return;
        Used?.Invoke();
        Push();
    }
}
