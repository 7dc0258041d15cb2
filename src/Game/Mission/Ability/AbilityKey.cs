using Halyard.Engine.Time;
using Halyard.Game.Mission.Common;

namespace Halyard.Game.Mission.Ability;

/// <summary>
/// Buffers the key of an ability between two physics steps, so that a press that was released meanwhile still counts, and for as long as an
/// <see cref="EarlyPress"/> does.
/// </summary>
internal struct AbilityKey
{
    /// <summary>Physics steps for which the last press still counts.</summary>
    private int steps;

    public bool IsHeld { get; private set; }

    public void Set(float value)
    {
        if (value >= 1 && !IsHeld) steps = (int)(EarlyPress.Seconds / Clock.Step);
        IsHeld = value >= 1;
    }

    /// <summary>Takes a press, once a step. Holding the key is one press.</summary>
    /// <param name="isFree">Whether he could do it now; else the press may wait.</param>
    public bool TakePress(bool isFree = true)
    {
        bool isPressed = steps > 0;
        steps = isFree ? 0 : Math.Max(0, steps - 1);
        return isPressed && isFree;
    }
}
