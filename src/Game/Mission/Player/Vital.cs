namespace Halyard.Game.Mission.Player;

/// <summary>A resource of the hero that regenerates: health, stamina, breath, armour. It does not while it is being used.</summary>
public sealed class Vital
{
    /// <summary>Seconds of rest before it comes back by itself.</summary>
    public const double IdleTimeForRestore = 2;

    private double lastUse = double.NegativeInfinity;

    public float Current { get; private set; }
    public float Max { get; private set; }

    /// <summary>Amount regained in a second.</summary>
    public float Regeneration { get; set; }

    /// <summary>Whether the value is frozen, so that nothing changes it, or only down to the floor.</summary>
    public bool IsFrozen { get; set; }

    /// <summary>Share of the maximum below which a frozen value does not fall. At 1 nothing changes it at all.</summary>
    public float Floor { get; set; } = 1;

    public void Change(float amount)
    {
        if (IsFrozen && Floor >= 1) return;
        float least = IsFrozen ? MathF.Min(Current, Floor * Max) : 0;
        Current = Math.Clamp(Current + amount, least, Max);
    }

    /// <summary>Changes the maximum and keeps the filled fraction.</summary>
    public void SetMax(float max)
    {
        float share = Max > 0 ? Current / Max : 1;
        (Max, Current) = (max, max * share);
    }

    public void Set(float value) => Current = Math.Clamp(value, 0, Max);

    public void Use(double now) => lastUse = now;

    public bool CanComeBack(double now) => Current < Max && now - lastUse > IdleTimeForRestore;
}
