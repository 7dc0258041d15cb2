namespace Halyard.Game.Mission.Ability;

/// <summary>Buffers the key of an ability between two physics steps: a press that was released meanwhile still counts.</summary>
internal struct AbilityKey
{
    private bool wasPressed;

    public bool IsHeld { get; private set; }

    public void Set(float value)
    {
        wasPressed |= value >= 1 && !IsHeld;
        IsHeld = value >= 1;
    }

    /// <summary>Whether it is down, or was since it was asked last.</summary>
    public bool TakeHeld() => TakePress() || IsHeld;

    /// <summary>Whether it went down since it was asked last. A key that stays down is one press.</summary>
    public bool TakePress()
    {
        bool taken = wasPressed;
        wasPressed = false;
        return taken;
    }
}
