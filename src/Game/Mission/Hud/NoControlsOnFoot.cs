/*
 * Fills the role of the on-foot controls without having any: its commands do nothing, and whoever
 * asks for the current controller gets null.
 */
using Halyard.Game.Bindora;
using Halyard.Game.Global.Interface.Views;

namespace Halyard.Game.Mission.Hud;

public sealed class NoControlsOnFoot : BaseView, IStandIn, IDefaultView
{
    public void ToggleCrosshair(bool isShown) { }

    public void ChangeRightControlPanel(RightControllPanelType type) { }

    public void SwitchShootButtons(ShootButtonType type) { }

    public override IUIController? GetCurrentController() => null;

    public override ViewType GetViewType() => ViewType.Content;
}
