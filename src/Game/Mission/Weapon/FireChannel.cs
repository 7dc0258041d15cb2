using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>
/// A <see cref="ShotSlot"/> with the controls of its weapons, its switches, and its input, which is buffered until the next physics step.
/// </summary>
internal sealed class FireChannel(ShotSlot slot)
{
    private bool hasNewPress;
    private bool hasNewRelease;

    public ShotSlot Slot => slot;

    /// <summary>The controls of the hero's own weapons. The last one is in his hand, and covers the others.</summary>
    public List<IWeaponTypeControl> Controls { get; } = [];

    /// <summary>The control of his vehicle's gun, which covers them all.</summary>
    public IWeaponTypeControl? Mounted { get; set; }

    public IWeaponTypeControl? Hand => Controls.Count > 0 ? Controls[^1] : null;

    /// <summary>The control that the trigger works.</summary>
    public IWeaponTypeControl? Top => Mounted ?? Hand;

    public bool IsPressed { get; private set; }

    /// <summary>Time until which a press waits that came too early to count; none without one.</summary>
    public double? WaitsUntil { get; set; }

    public bool IgnoresInput { get; set; }
    public bool IsSwitchLocked { get; set; }
    public bool HasInfinityAmmo { get; set; }

    public bool Accepts(WeaponType kind) => slot switch
    {
        ShotSlot.Shoot => kind is not (WeaponType.Grenade or WeaponType.None),
        ShotSlot.Fire => kind is WeaponType.Projectile or WeaponType.Range,
        _ => kind is WeaponType.Grenade,
    };

    public void Latch(bool isPressed)
    {
        if (isPressed == IsPressed) return;
        IsPressed = isPressed;
        if (isPressed) hasNewPress = true;
        else hasNewRelease = true;
    }

    /// <summary>Tells another control of a key that is held already.</summary>
    public void Repeat() => hasNewPress |= IsPressed;

    /// <summary>Takes the next change that the control has not heard of. A click within one step gives its press and then its release.</summary>
    public bool TryTakeChange(out bool isPressed)
    {
        isPressed = hasNewPress && !(hasNewRelease && IsPressed);
        if (isPressed) hasNewPress = false;
        else if (hasNewRelease) hasNewRelease = false;
        else return false;
        return true;
    }
}
