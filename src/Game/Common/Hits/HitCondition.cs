namespace Halyard.Game.Common.Hits;

/// <summary>Circumstances of a hit that change its effect.</summary>
[Flags]
public enum HitCondition
{
    None = 0,
    PoisonStatusEffect = 1,
    BurnStatusEffect = 2,
    ImpactLandingFromPlayer = 4,
    PlayerInCar = 8,
}
