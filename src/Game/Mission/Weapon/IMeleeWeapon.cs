using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A melee weapon, including bare fists.</summary>
public interface IMeleeWeapon : IWeapon
{
    MeleeFightMoveInfo[] Moves { get; }
}
