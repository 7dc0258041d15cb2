using Halyard.Game.Content;

namespace Halyard.Game.Mission.Weapon;

public interface IPlayerWeapon : IWeapon
{
    ShopCategory ShopCategory { get; }

    /// <summary>What else it can do, such as "SelfieStick".</summary>
    string WeaponAbility { get; }
}
