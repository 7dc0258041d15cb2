namespace Halyard.Game.Mission.Weapon;

/// <summary>What is left to shoot with. What never runs out has the greatest number that there is.</summary>
public interface IWeaponAmmo
{
    int GetLoadedAmmo();

    int GetTotalAmmo();

    int GetCartridgeClipSize();

    bool IsReloading();
}
