using Halyard.Engine.Maths;
using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon.Controls;

/// <summary>The heat of one gun, from 0 to 1. At 1 it stops firing, until it has cooled down to its overclock border.</summary>
internal sealed class WeaponHeat(RangeWeaponInfo definition)
{
    public float Value { get; private set; }
    public bool IsOverheated { get; private set; }
    public bool Heats => definition.HeatUpPerAttack > 0;
    public bool IsOverclocked => Heats && Value > definition.OverclockBorder;

    /// <summary>Text on the HUD while heat adds to its damage.</summary>
    public string OverclockMsg { get; } = definition.HeatUpPerAttack > 0 ? FormattableString.Invariant($"DMG x{definition.OverclockDamage + 1}") : "";

    public void HeatWeapon()
    {
        Value = Math.Clamp(Value + definition.HeatUpPerAttack, 0, 1);
        IsOverheated |= Numbers.Approximately(Value, 1);
    }

    public void ProcessHeat(float seconds)
    {
        Value = MathF.Max(0, Value - seconds / definition.FullCoolOffTime / (IsOverheated ? 1 + definition.OverHeatPenalty : 1));
        IsOverheated &= Value > definition.OverclockBorder;
    }
}
