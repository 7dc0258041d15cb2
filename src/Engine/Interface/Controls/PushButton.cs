namespace Halyard.Engine.Interface;

public sealed class PushButton : Control
{
    public event Action? Click;

    /// <summary>The player pressed it, whatever the press does; told first.</summary>
    public event Action? Used;

    /// <summary>Gets the other keys while it is in focus, and answers true where it has moved the focus itself.</summary>
    public Func<InterfaceKey, bool>? Navigate { get; set; }

    /// <summary>Does what a click does, whoever asks.</summary>
    public void Push() => Click?.Invoke();

    /// <summary>Replaces everything that a click did so far.</summary>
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
