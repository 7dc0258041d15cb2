namespace Halyard.Game.Global.Shop.Cards;

/// <summary>A stat on an item card.</summary>
/// <param name="Value">With the hero's present skills.</param>
/// <param name="Upgraded">With all skills.</param>
/// <param name="Max">A full bar.</param>
public sealed record ShopItemStat(string Key, string Name, string Icon, float Value, float Upgraded, float Max)
{
    /// <summary>The stat of the item that this one would replace.</summary>
    public float? Compared { get; init; }

    /// <summary>The value with its unit; none writes the bare number.</summary>
    public string? Figure { get; init; }

    /// <summary>Whether one has it or not, without a number.</summary>
    public bool IsSwitch { get; init; }
}

/// <summary>Maximum values of the shop's bars.</summary>
public static class ShopConst
{
    public const float MaxDamage = 100, MaxFireRate = 20, MaxClipSize = 40;

    /// <summary>Maximum speed in kilometres an hour, and maximum health.</summary>
    public const float MaxVehicleSpeed = 260, MaxVehicleHealth = 1000;

    /// <summary>The modifier of clothes or a buff at which the bar of a stat is full.</summary>
    public static float GetStatMaxValue(string statName) => statName switch
    {
        "Stat/Effect/Fly" or "Stat/Ability/EyeLaser" or "Stat/RagdollResistance/Explosions" => 1,
        "Stat/Defence/Explosions" => 7.5f,
        _ => statName.StartsWith("Stat/Defence/", StringComparison.Ordinal) ? 10 : 5,
    };
}
