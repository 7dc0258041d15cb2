using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A weapon for close quarters; bare fists are one.</summary>
public interface IMeleeWeapon : IWeapon
{
    MeleeFightMoveInfo[] Moves { get; }
}
