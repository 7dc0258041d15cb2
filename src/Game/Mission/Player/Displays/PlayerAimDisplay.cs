using Halyard.Engine.Objects;
using Halyard.Game.Bindora;
using Halyard.Game.Content;
using Halyard.Game.Global.Interface.Look;
using Halyard.Game.Mission.Camera;
using Halyard.Game.Mission.Hud.Marks;
using Halyard.Game.Mission.Weapon;

namespace Halyard.Game.Mission.Player.Displays;

/// <summary>Shows the crosshair while he aims, except with weapons that need none, and in red on anybody who is marked as an enemy.</summary>
public sealed class PlayerAimDisplay : Component, IBean
{
    [Inject] private IPlayerManager playerManager = null!;
    [Inject] private IPlayerWeaponManager playerWeaponManager = null!;
    [Inject] private ICameraManager cameraManager = null!;
    [Inject] private ITargetMarkManager targetMarkManager = null!;

    public required Crosshair Crosshair { get; init; }

    public required Visitor Entrance { get; init; }

    protected override void OnFrame()
    {
        if (IsAiming()) Entrance.Stay();
        else Entrance.Leave();
        Crosshair.IsOnEnemy = targetMarkManager.IsEnemy(cameraManager.GetCameraFocus(-1).HitId);
    }

    private bool IsAiming() => playerWeaponManager.GetEquippedWeapon(ShotSlot.Shoot) switch
    {
        { HideCrosshair: true } => false,
        // A glove is never raised.
        AbilityGadgetWeaponInfo => true,
        _ => playerManager.GetCurrentPlayerPresenter().HasGunUp(),
    };
}
