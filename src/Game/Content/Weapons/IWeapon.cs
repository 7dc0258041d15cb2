using Halyard.Engine.Objects;
using Halyard.Game.Common.Hits;

namespace Halyard.Game.Content;

/// <summary>
/// Stats of a weapon, whether of its definition or of the copy that somebody holds. The defaults are those of plain weapons that people carry.
/// </summary>
public interface IWeapon
{
    WeaponType WeaponType { get; }

    /// <summary>The model in the hand; null for fists, eyes and the guns of vehicles.</summary>
    Template? GameplayModel { get; }

    /// <summary>Damage of all pellets of a shot together.</summary>
    float Damage { get; }

    /// <summary>Balance damage of each pellet; 100 points knock a man down.</summary>
    float EquilibriumDamage { get; }

    DamageType DmgType { get; }

    /// <summary>Chance of a critical hit in percent.</summary>
    int CritChance => 0;

    /// <summary>Damage factor of a critical hit.</summary>
    float CritRate => 1;

    bool CanShootUnderwater => false;
    bool CanShootOnAir => false;
    bool CanShootFromCar => false;
    bool HideCrosshair => false;

    /// <summary>Whether the model is hidden while its owner sprints.</summary>
    bool IsHideDuringRunning => false;

    /// <summary>Heat, from 0 to 1, above which a shot does more damage, by the fraction <see cref="OverclockDamage"/>.</summary>
    float OverclockBorder => 0;

    float OverclockDamage => 0;

    /// <summary>Whether it is a ranged weapon.</summary>
    bool HasRange();
}
