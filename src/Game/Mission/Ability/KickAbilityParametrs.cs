namespace Halyard.Game.Mission.Ability;

public sealed class KickAbilityParametrs : BaseAbilityParametrs
{
    /// <summary>One for each kind of target.</summary>
    public KickParametrs[] KickParametrs { get; init; } = [];

    /// <summary>Metres that the foot reaches.</summary>
    public float KickLength { get; init; } = 1.6f;

    public float KickCastRadius { get; init; } = 0.2f;
}
