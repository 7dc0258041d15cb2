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

    /// <summary>A blow that staggers whoever takes it.</summary>
    Staggers = 16,

    /// <summary>A blow that was aimed at somebody, not just struck at whoever is near. It breaks his own off.</summary>
    IsAimed = 32,

    /// <summary>A blow that the guard of its target has taken.</summary>
    IsBlocked = 64,

    /// <summary>A blow into one of its target's own, after which he does not find his guard at once.</summary>
    IsCounter = 128,

    /// <summary>A blow from which its target has got away, and which only makes him angry.</summary>
    IsMissed = 256,
}
