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

    /// <summary>Whether the key is down, or was since the last call.</summary>
    public bool TakeHeld() => TakePress() || IsHeld;

    /// <summary>Whether the key was pressed since the last call. Holding it is one press.</summary>
    public bool TakePress()
    {
        bool taken = wasPressed;
        wasPressed = false;
        return taken;
    }
}
