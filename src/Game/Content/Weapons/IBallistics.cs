namespace Halyard.Game.Content;

/// <summary>The numbers of a gun that scatter and damage are computed from, whoever holds it.</summary>
public interface IBallistics : IWeapon
{
    /// <summary>Shots a second.</summary>
    float FireRate { get; }

    /// <summary>Reloads a second.</summary>
    float ReloadSpeed { get; }

    /// <summary>Pellets of a shot, which share its damage.</summary>
    int BulletsCount { get; }

    /// <summary>Metres within which a hit does full damage.</summary>
    float MaxRange { get; }

    /// <summary>Base of the fall-off beyond <see cref="MaxRange"/>.</summary>
    float RangeModifier { get; }

    /// <summary>Scatter of a rested gun, in metres aside for each metre ahead.</summary>
    float StartScatter { get; }

    /// <summary>A shot adds its reciprocal to the scatter; 0 adds nothing.</summary>
    float Stability { get; }

    /// <summary>Seconds in which that extra scatter fades.</summary>
    float ScatterRecoveryTime { get; }
}
