using Halyard.Engine.Objects;
using Halyard.Game.Mission.Ability;

namespace Halyard.Game.Mission.Hud.Controls;

public enum RightControlPanelType { Walking = 0, Swimming = 1, Ragdoll = 2, Fly = 3, Parachute = 4, RopeFly = 5, Underwater = 6 }

public enum ShootButtonType { None = 0, Shoot = 1, Selfie = 2 }

/// <summary>The control panel of a hero who is not in a vehicle.</summary>
public interface IDefaultView : IVehicleInteractView
{
    void ToggleAerostatBind(bool status);

    void ToggleAerostatUnbind(bool status);

    void ToggleJumpInWaterButton(bool status);

    void ToggleParachuteButton(bool status);

    /// <summary>Enables or disables the parachute's button and key.</summary>
    void InteractParachuteButton(bool status);

    void ToggleWrapUpParachuteButton(bool status);

    void SwitchShootButtons(ShootButtonType shootButtonType);

    void ToggleCrosshair(bool status);

    void ToggleSprintButton(bool status);

    void ChangeRightControlPanel(RightControlPanelType type);

    /// <summary>Shows what an ability has under the crosshair.</summary>
    void SetAimSign(AimSign sign);

    /// <summary>Widens the crosshair: its strokes stand 1 + value times as far from its middle.</summary>
    void SetCrosshairScatter(float value);

    void ControlHitMark(bool status, float alpha, bool isCritical);

    void SetShootButtonState(bool state);

    void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText);

    void SetWeaponHeatVisible(float value);

    void SetThrowButtonActive(bool value);

    /// <summary>Sets the picture of the thrown weapon; null for an empty slot.</summary>
    void SetThrowWeaponImage(string? sprite);

    void SetThrowWeaponAmmo(int count, bool isHaveAmmo);

    void SetThrowButtonLockSpriteActive(bool value);

    void SetBuyThrowAmmoButtonActive(bool value);

    void SetJumpCooldownCircle(float value);

    void CheatToggleCrossHair(bool value);

    void PointInteractButtonAt(Transform? thing, InteractSprite? own);
}
