namespace Halyard.Game.Mission.Weapon;

/// <summary>The ammunition of a weapon; infinite is <see cref="int.MaxValue"/>.</summary>
public interface IWeaponAmmo
{
    /// <summary>Takes rounds from the clip. False where there was not enough.</summary>
    bool DecreaseAmmo(int count);

    int GetLoadedAmmo();

    int GetCartridgeClipSize();

    /// <summary>Begins to reload. False where the clip is full or the reserve empty.</summary>
    bool StartReloading();

    bool IsReloading();

    bool IsAvailableToShoot();

    /// <summary>How many rounds there are, in clip and reserve together.</summary>
    int GetTotalAmmo();
}
