namespace Halyard.Game.Content;

/// <summary>A weapon that the player can own.</summary>
public interface IPlayerWeapon : IWeapon
{
    WeaponSlot WeaponSlot { get; }
    ShopCategory ShopCategory { get; }

    /// <summary>A secondary function, such as "SelfieStick".</summary>
    string WeaponAbility { get; }

    string TitleKey { get; }

    string GetName();
}
