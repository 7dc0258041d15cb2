/*
 * Serves as its own ammunition: GetAmmo returns the weapon itself, so spending rounds draws on the
 * hero's stamina through playerManager.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Player;

namespace Halyard.Game.Mission.Weapon;

/// <summary>A gun or launcher that costs the hero's stamina instead of ammunition, and never reloads.</summary>
public class StaminaRangedResultingWeapon(RangeWeaponInfo definition, StaminaActionType staminaActionType)
    : RangedResultingWeapon(definition), IWeaponAmmo
{
    [Inject] private IPlayerManager playerManager = null!;

    protected IPlayerManager PlayerManager => playerManager;

    public override IWeaponAmmo GetAmmo() => this;

    /// <summary>
    /// Checks and pays one unit at a time, so a shortfall midway returns false with the earlier
    /// units already spent: if stamina covers two of three, two are paid. A count of zero returns
    /// true without a check.
    /// </summary>
    public bool DecreaseAmmo(int count)
    {
        for (int i = 0; i < count; i++)
        {
            if (!IsAvailableToShoot()) return false;
            playerManager.ConfirmStaminaAction(staminaActionType, 1);
        }
        return true;
    }

    public bool IsAvailableToShoot() => playerManager.IsEnoughStaminaForAction(staminaActionType, 1);

    public virtual int GetLoadedAmmo() => 1;

    public virtual int GetCartridgeClipSize() => 1;

    public int GetTotalAmmo() => GetLoadedAmmo();

    public bool StartReloading() => true;

    public bool IsReloading() => false;
}
