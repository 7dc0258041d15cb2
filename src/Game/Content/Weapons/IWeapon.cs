using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Content;

/// <summary>
/// The numbers of a weapon, whether of its definition or of the copy that somebody holds. The default answers are those of the plain weapons
/// that people carry.
/// </summary>
public interface IWeapon
{
    WeaponType WeaponType { get; }

    /// <summary>The model in the hand; none for fists, eyes and the guns of vehicles.</summary>
    Template? GameplayModel { get; }

    /// <summary>Of all pellets of a shot together.</summary>
    float Damage { get; }

    /// <summary>Balance damage of each pellet; 100 points knock a man down.</summary>
    float EquilibriumDamage { get; }

    DamageType DmgType { get; }

    /// <summary>Percent of the hits that are critical.</summary>
    int CritChance => 0;

    /// <summary>Damage factor of a critical hit.</summary>
    float CritRate => 1;

    bool CanShootUnderwater => false;
    bool CanShootOnAir => false;
    bool CanShootFromCar => false;
    bool HideCrosshair => false;

    /// <summary>The model is hidden while its owner sprints.</summary>
    bool IsHideDuringRunning => false;

    /// <summary>Heat, from 0 to 1, from which a shot does the share <see cref="OverclockDamage"/> more.</summary>
    float OverclockBorder => 0;

    float OverclockDamage => 0;

    /// <summary>Whether it is aimed and fired from afar.</summary>
    bool HasRange();
}
