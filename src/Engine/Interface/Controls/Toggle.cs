namespace Halyard.Engine.Interface;

/// <summary>An on/off switch.</summary>
public sealed class Toggle : Control
{
    /// <summary>Raised when the player changes the value, not when code does.</summary>
    public event Action<bool>? Changed;

    public bool IsOn
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            Repaint();
        }
    }

    /// <summary>Changes the value as the player does, with the event.</summary>
    public void Change(bool on)
    {
        if (IsOn == on) return;
        IsOn = on;
        Changed?.Invoke(on);
    }

    public override bool Answer(InterfaceKey key)
    {
        if (key is not (InterfaceKey.Choose or InterfaceKey.Left or InterfaceKey.Right)) return false;
        Change(!IsOn);
        return true;
    }

    public override void Clicked(Pointer pointer)
    {
        if (IsUsable) Change(!IsOn);
    }
}
