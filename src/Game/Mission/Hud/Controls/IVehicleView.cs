namespace Halyard.Game.Mission.Hud.Controls;

/// <summary>Members that the control panels of all vehicles share.</summary>
public interface IVehicleView : IVehicleInteractView
{
    void CrossHairToggle(bool state);

    /// <summary>Shows that a shot has hit, as on foot.</summary>
    void ControlHitMark(bool status, float alpha, bool isCritical);

    void MainShootButtonToggle(bool state);

    /// <summary>Sets the size of the fire button on a touch screen: normal, or big on panels that have room for it.</summary>
    void MainShotButtonNormalSize(bool value);

    void SecondShootButtonToggle(bool state);

    /// <param name="value">From 0 to 1, which is ready.</param>
    void MainShootCooldownToggle(float value);

    void SecondShootCooldownToggle(float value);

    void SetMainShootButtonIcon(string icon);

    void SetSecondShootButtonIcon(string icon);

    void SetHaveBeaconLight(bool isHave);

    void SetEnableBeaconLight(bool isEnable);

    void JumpButtonToggle(bool state);

    void SetJumpButtonSprite(string sprite);

    void CheatCrossHairToggle(bool state);
}
