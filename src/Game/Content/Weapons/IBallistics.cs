namespace Halyard.Game.Content;

/// <summary>Stats of a gun from which scatter and damage are computed, whoever holds it.</summary>
public interface IBallistics : IWeapon
{
    /// <summary>Shots a second.</summary>
    float FireRate { get; }

    /// <summary>Reloads a second.</summary>
    float ReloadSpeed { get; }

    /// <summary>Recoil stability: a shot adds its reciprocal to the scatter; 0 adds nothing.</summary>
    float Stability { get; }

    ShotPlan Shot { get; }
}
