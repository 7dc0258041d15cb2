using Halyard.Game.Content.Tables;

namespace Halyard.Game.Content;

/// <summary>Heals a share of the greatest health: some of it at once, the rest over a few seconds.</summary>
public sealed class MedKitInfo : ItemInfo
{
    public float RestoreHPPercent { get; init; }

    /// <summary>The share of the kit's total that comes at once.</summary>
    [MinMaxRange(0, 1)]
    public float InstantlyRestorePercent { get; init; } = 0.1f;

    /// <summary>Seconds that the rest takes.</summary>
    [MinMaxRange(0.1f, 600)]
    public float RegenDuration { get; init; } = 7;

    public float TeammateRestoreHPPercent { get; init; } = 0.35f;
}

/// <summary>Gives back a share of the greatest stamina.</summary>
public sealed class StaminaKitInfo : ItemInfo
{
    public float RestoreStaminaPercent { get; init; }
}

/// <summary>Adds a share of the greatest armour.</summary>
public sealed class ArmorKitInfo : ItemInfo
{
    public float AddArmorPercent { get; init; }
}

/// <summary>Mends a share of the greatest health of the hero's vehicle.</summary>
public sealed class RepairKitInfo : ItemInfo
{
    public float RepairPercent { get; init; }

    /// <summary>A vehicle with this share of its health, or more, is not repaired.</summary>
    public float MinimalForUsePercent { get; init; } = 0.69f;
}
