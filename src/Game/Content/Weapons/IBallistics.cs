namespace Halyard.Game.Content;

/// <summary>Stats of a gun from which scatter and damage are computed, whoever holds it.</summary>
public interface IBallistics : IWeapon
{
    /// <summary>Shots a second.</summary>
    float FireRate { get; }

    /// <summary>Reloads a second.</summary>
    float ReloadSpeed { get; }

    /// <summary>Number of pellets of a shot, which share its damage.</summary>
    int BulletsCount { get; }

    /// <summary>Distance in metres up to which a hit does full damage.</summary>
    float MaxRange { get; }

    /// <summary>Base of the fall-off beyond <see cref="MaxRange"/>.</summary>
    float RangeModifier { get; }

    /// <summary>Scatter without recent shots, as the tangent of the angle.</summary>
    float StartScatter { get; }

    /// <summary>Recoil stability: a shot adds its reciprocal to the scatter; 0 adds nothing.</summary>
    float Stability { get; }

    /// <summary>Seconds in which the added scatter fades.</summary>
    float ScatterRecoveryTime { get; }
}
