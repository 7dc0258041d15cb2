using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

public enum RightControllPanelType { Walking = 0, Swimming = 1, Ragdoll = 2, Fly = 3, Parachute = 4, RopeFly = 5, Underwater = 6 }

public enum ShootButtonType { None = 0, Shoot = 1, Selfie = 2 }

/// <summary>The controls of somebody on foot.</summary>
public interface IDefaultView : IView
{
    void ToggleCrosshair(bool isShown);

    void ChangeRightControlPanel(RightControllPanelType type);

    void SwitchShootButtons(ShootButtonType type);
}
