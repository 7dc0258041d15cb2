/*
 * Holds the settings of dismantling: the length and radius of the sweep that looks for an object,
 * and the effect shown while it is taken apart.
 */
using Halyard.Game.Content.Tables;
using Halyard.Game.Global.Effects;

namespace Halyard.Game.Mission.Ability;

public sealed class LootAbilityParameters : BaseAbilityParameters
{
    /// <summary>Metres.</summary>
    public float LootLength { get; init; } = 1.6f;

    /// <summary>Metres.</summary>
    public float LootCastRadius { get; init; } = 0.2f;

    [SelectiveString("VisualEffect")]
    public string LootEffect { get; init; } = VisualEffectType.LootObjectEffect;
}
