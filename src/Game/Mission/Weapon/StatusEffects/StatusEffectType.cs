namespace Halyard.Game.Mission.Weapon.StatusEffects;

/// <summary>Names of the status effects, as in status-effects.csv.</summary>
public static class StatusEffectType
{
    public const string None = "None";
    public const string Flame = "Flame", Freeze = "Freeze", Telekinetic = "Telekinetic", Dance = "Dance", Slow = "Slow", Heat = "Heat";
    public const string Poison = "Poison";
}
