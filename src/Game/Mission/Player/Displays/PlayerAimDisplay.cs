using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the crosshair while he aims, except with weapons that need none.</summary>
public sealed class PlayerAimDisplay : Component, IBean
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;

    public required Visitor Crosshair { get; init; }

    protected override void OnFrame()
    {
        if (IsAiming()) Crosshair.Stay();
        else Crosshair.Leave();
    }

    private bool IsAiming() => playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) switch
    {
        { HideCrosshair: true } => false,
        // A glove is never raised.
        AbilityGadgetWeaponInfo => true,
        _ => playerManager.GetCurrentPlayerPresenter().HasGunUp(),
    };
}
