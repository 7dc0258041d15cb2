using System.Numerics;
using Halyard.Engine.Objects;

namespace Halyard.Game.Mission.Hud.Controls;

public enum AerostatButtonType { None = 0, Bind = 10, Unbind = 20 }

/// <summary>The control panel of a hero without a vehicle, for control modes and weapons.</summary>
public interface IDefaultUIController : IVehicleInteractUIController
{
    /// <summary>Widens the crosshair: its strokes stand 1 + value times as far from its middle.</summary>
    void SetCrosshairScatter(float value);

    void ToggleAerostatButton(AerostatButtonType newType);

    void ToggleParachuteButton(bool status);

    /// <summary>Enables or disables the parachute's button and key.</summary>
    void InteractParachuteButton(bool status);

    void ActivateHitMark(bool isCritical);

    /// <summary>Handles a tap on the picture, in pixels from its lower left corner.</summary>
    void OnScreenClick(Vector3 screenPoint);

    void ToggleCrosshair(bool status);

    void ChangeRightControlPanel(RightControlPanelType type);

    void ToggleWrapUpParachuteButton(bool status);

    void ToggleSprintButton(bool status);

    /// <param name="value">From 0 to 1.</param>
    /// <param name="overclockBorder">The heat above which the weapon is overclocked; 0 turns the gauge off.</param>
    /// <param name="overclockText">Shown as it is while the weapon is overclocked.</param>
    void SetWeaponHeat(float value, float overclockBorder, bool overHeated, string overclockText);

    void GoToThrowShop();

    /// <summary>Hangs the hint of the interact key above a thing, as long as that is in view. Without one it stands beside the hero.</summary>
    /// <param name="own">How the hint looks for this thing, if that tells more than the usual look of its type.</param>
    void PointInteractButtonAt(Transform? thing, InteractSprite? own = null);
}
