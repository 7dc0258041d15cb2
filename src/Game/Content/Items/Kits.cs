using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Heals a fraction of the maximum health: a part at once, the rest over a few seconds.</summary>
public sealed class MedKitInfo : ItemInfo
{
    public float RestoreHPPercent { get; init; }

    /// <summary>The fraction of the kit's total that is restored at once.</summary>
    [MinMaxRange(0, 1)]
    public float InstantlyRestorePercent { get; init; } = 0.1f;

    /// <summary>Seconds in which the rest is restored.</summary>
    [MinMaxRange(0.1f, 600)]
    public float RegenDuration { get; init; } = 7;

    public float TeammateRestoreHPPercent { get; init; } = 0.35f;
}

/// <summary>Restores a fraction of the maximum stamina.</summary>
public sealed class StaminaKitInfo : ItemInfo
{
    public float RestoreStaminaPercent { get; init; }
}

/// <summary>Adds a fraction of the maximum armour.</summary>
public sealed class ArmorKitInfo : ItemInfo
{
    public float AddArmorPercent { get; init; }
}

/// <summary>Repairs a fraction of the maximum health of the hero's vehicle.</summary>
public sealed class RepairKitInfo : ItemInfo
{
    public float RepairPercent { get; init; }

    /// <summary>A vehicle with at least this fraction of its health is not repaired.</summary>
    public float MinimalForUsePercent { get; init; } = 0.69f;
}
